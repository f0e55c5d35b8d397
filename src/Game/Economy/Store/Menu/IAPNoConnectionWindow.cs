namespace Bramblemane.Game;

/// <summary>Says that the store cannot be reached. Over a purchase that waits for its answer it stays until that is settled.</summary>
public sealed class IAPNoConnectionWindow : Window
{
    [Authored]
    [Required]
    private SceneObject _close = null!;

    public void Setup(bool enableClose)
    {
        _close.ActiveSelf = CanCloseWithBackButton = enableClose;
        if (!enableClose)
        {
            // Other windows may cover this one by then.
            this.Listen<IAP.IAPPurchaseProcessedEvent>(_ => Close());
            this.Listen<Connection.ConnectionChangedEvent>(OnConnectionChangedEvent);
        }
    }

    public override void Initialize()
    {
    }

    private void OnConnectionChangedEvent(Connection.ConnectionChangedEvent changed)
    {
        if (changed.IsConnected)
        {
            Close();
        }
    }
}
