using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Shows how many letters the player has not read; in a game that writes none its object goes.</summary>
public sealed class LetterBadge : Component
{
    [Inject]
    private PushNotificationManager _pushNotificationManager = null!;

    [Required]
    [Authored]
    private Label? _badge;

    protected override void OnStart()
    {
        SceneObject.ActiveSelf = _pushNotificationManager.HasInitializedLocalPushNotifications;
        _pushNotificationManager.Changed += Show;
        Show();
    }

    protected override void OnDestroy() => _pushNotificationManager?.Changed -= Show;

    private void Show()
    {
        _badge!.SceneObject.ActiveSelf = _pushNotificationManager.UnreadCount > 0;
        _badge.Text = _pushNotificationManager.UnreadCount.ToString(CultureInfo.InvariantCulture);
    }
}
