namespace Bramblemane.Game;

/// <summary>Sets the volumes, and leads to everything else about the game that is not play.</summary>
public sealed class SettingsMenuWindow : Window
{
    [Inject]
    private SoundManager _soundManager = null!;

    [Inject]
    private PushNotificationManager _pushNotificationManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Required]
    [Authored]
    private Slider _musicVolumeSlider = null!;

    [Required]
    [Authored]
    private Slider _soundsVolumeSlider = null!;

    /// <summary>Only who is old enough to agree may send us a message.</summary>
    [Required]
    [Authored]
    private SceneObject _reportFeedbackObject = null!;

    [Required]
    [Authored]
    private SceneObject _notificationObject = null!;

    [Required]
    [Authored]
    private WindowHandle _ownDataWindow = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _notificationObject.ActiveSelf = _pushNotificationManager.HasInitializedLocalPushNotifications;
        _reportFeedbackObject.ActiveSelf = LegalAge.IsUserAboveLegalAge();
        _musicVolumeSlider.Value = _soundManager.GetVolume(SoundManager.Channel.Music);
        _soundsVolumeSlider.Value = _soundManager.GetVolume(SoundManager.Channel.Sounds);
        _musicVolumeSlider.Changed.Add(value => _soundManager.SetVolume(SoundManager.Channel.Music, value));
        _soundsVolumeSlider.Changed.Add(value => _soundManager.SetVolume(SoundManager.Channel.Sounds, value));
    }

    /// <summary>A desktop game has no privacy service to call: a window says where the player's data are kept.</summary>
    public void OnGDPR() => _uiManager.OpenWindow(_ownDataWindow);

    protected override IEnumerator<Wait?> OnClose()
    {
        _soundManager.ApplyVolume();
        return base.OnClose();
    }
}
