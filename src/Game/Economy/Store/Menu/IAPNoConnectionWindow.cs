namespace Bramblemane.Game;

/// <summary>Says that the store cannot be reached. It cannot be closed while a purchase waits for its answer.</summary>
public sealed class IAPNoConnectionWindow : Window
{
    [Authored]
    [Required]
    private SceneObject _close = null!;

    public void Setup(bool enableClose) => _close.ActiveSelf = CanCloseWithBackButton = enableClose;

    public override void Initialize()
    {
    }
}
