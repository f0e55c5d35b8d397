namespace Bramblemane.Game;

/// <summary>What the nodes share that put words on the screen.</summary>
public abstract class SpeakingNode : FlowRunnerNode
{
    private readonly Injected<DialogueManager> _dialogueManager = new();

    protected DialogueManager Dialogue => _dialogueManager.Required;

    protected DialogueBlackboardBoard Board => GetFlowState().GetBlackboard<DialogueBlackboardBoard>();

    /// <summary>Fills in the names of the player and the player's animals.</summary>
    protected string Fill(string? text) => Dialogue.FilterReplaceKeys(text ?? "");

    protected DialogueView.Speech NewSpeech(string? header, LocalizationKey? text) => new() { Header = Fill(header), Text = Fill(text?.Text) };

    protected DialogueView.Option NewAnswer(string? text, Action onChosen) => new() { Description = Fill(text), OnSelection = _ => onChosen() };
}
