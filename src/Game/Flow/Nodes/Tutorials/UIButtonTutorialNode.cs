namespace Bramblemane.Game;

/// <summary>Points out a button with a few words, until the player has pressed it.</summary>
public sealed class UIButtonTutorialNode : FlowRunnerNode
{
    private readonly Injected<TutorialManager> _tutorialManager = new();

    public Input<SceneObject> UIComponent;
    public Input<LocalizationKey> Text;

    /// <summary>Pressing it only ends the lesson.</summary>
    public Input<bool> RemoveButtonListeners;

    public Input<bool> AddPointerGesture;
    public Input<int> EmptyRowsBeforeText;

    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void Show()
    {
        var button = GetObject(UIComponent, "Did not find UI Component");
        var text = new string('\n', Math.Max(0, EmptyRowsBeforeText.Read())) + Text.Read()?.Text;
        var goOn = Continuation(OnComplete);
        var window = _tutorialManager.Required.HighlightUIButtonOrToggleStringVersion(button, text, RemoveButtonListeners.Read(), AddPointerGesture.Read());
        if (window.HasClosed)
        {
            // Without a button to press the graph goes on at once.
            goOn();
            return;
        }

        window.OnWindowClosed += _ => goOn();
    }
}
