/*
 * Reports the player's answer to analytics on closing: Close turns DidAllow into Yes or No, so any
 * way of closing that leaves the flag unset counts as No.
 */
using static Bramblemane.Game.AnalyticsConstants;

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
        // Must be set before Close, which reads it for the event.
        DidAllow = true;
        Close();
    }

    public void ButtonReceiverDeny() => Close();

    public override void Close()
    {
        AnalyticsHelper.Event(
            Events.PushNotifications.AllowChannel,
            (Keys.Id, SceneObject.Name),
            (Keys.Value, DidAllow ? Values.Yes : Values.No));
        base.Close();
    }
}
