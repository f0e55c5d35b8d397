namespace Bramblemane.Game;

/// <summary>Holds up something special that was found, until the next tap.</summary>
[OnRectangle]
public sealed class SpecialItemWindow : Window, IPointerClick
{
    [Required]
    [Authored]
    private Image _image = null!;

    [Inject]
    private DialogueManager? _dialogueManager;

    private double _timeToClose;

    public Sprite? Image
    {
        set => _image.Sprite = value;
    }

    /// <summary>The tap that found the item must not close it as well.</summary>
    public override void Initialize()
    {
        _timeToClose = Clock.RealTime + (_dialogueManager?.ClickCooldown ?? 0);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (Clock.RealTime >= _timeToClose)
        {
            Close();
        }
    }
}
