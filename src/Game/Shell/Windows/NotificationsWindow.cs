namespace Bramblemane.Game;

/// <summary>Shows the letters that came while the player was away, and lets each kind be switched off.</summary>
public sealed class NotificationsWindow : Window
{
    [Inject]
    private PushNotificationManager _pushNotificationsManager = null!;

    /// <summary>A row with a "Description" and a toggle.</summary>
    [Required]
    [Authored]
    private Template _templateButton = null!;

    [Required]
    [Authored]
    private Transform _containerButtons = null!;

    /// <summary>A row with a "Title" and a "Body".</summary>
    [Required]
    [Authored]
    private Template _templateLetter = null!;

    [Required]
    [Authored]
    private Transform _containerLetters = null!;

    /// <summary>Says so when there are no letters.</summary>
    [Required]
    [Authored]
    private SceneObject _noLetters = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        foreach (var channel in _pushNotificationsManager.GetAllChannels)
        {
            var row = _templateButton.Instantiate(_containerButtons);
            row.Transform.Find("Description")!.SceneObject.Require<Label>().Text = channel.Description!.Text;
            var toggle = row.RequireInChildren<Toggle>();
            toggle.IsOn = _pushNotificationsManager.IsChannelEnabled(channel);
            toggle.Changed.Add(isOn => _pushNotificationsManager.SetChannelActive(channel, isOn));
        }

        _noLetters.ActiveSelf = _pushNotificationsManager.Arrived.Count == 0;
        foreach (var letter in _pushNotificationsManager.Arrived)
        {
            var row = _templateLetter.Instantiate(_containerLetters);
            row.Transform.Find("Title")!.SceneObject.Require<Label>().Text = TextSource.Translate(letter.Title);
            row.Transform.Find("Body")!.SceneObject.Require<Label>().Text = TextSource.Translate(letter.Body);
        }

        _pushNotificationsManager.MarkRead();
    }
}
