namespace Bramblemane.Game;

/// <summary>Asks whether the game may write letters of one kind.</summary>
public sealed class NotificationAllowWindow : Window
{
    public bool DidAllow { get; private set; }

    public override void Initialize()
    {
    }

    public void ButtonReceiverAllow()
    {
        DidAllow = true;
        Close();
    }

    public void ButtonReceiverDeny() => Close();

    public override void Close()
    {
        AnalyticsHelper.Event(
            AnalyticsConstants.Events.PushNotifications.AllowChannel,
            (AnalyticsConstants.Keys.Id, SceneObject.Name),
            (AnalyticsConstants.Keys.Value, DidAllow ? "Yes" : "No"));
        base.Close();
    }
}
