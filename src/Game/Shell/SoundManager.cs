namespace Bramblemane.Game;

/// <summary>Keeps the volumes as the player set them.</summary>
public sealed class SoundManager : Component, IInjectable
{
    [Inject]
    private UserManager _userManager = null!;

    public enum Channel
    {
        Music,
        Sounds,
    }

    private SettingsController Settings => _userManager.LocalUser.Settings;

    public void OnBindComplete()
    {
        // Silent until the settings are known: a player who has turned the sound off must not hear any.
        SetVolume(Channel.Music, 0);
        SetVolume(Channel.Sounds, 0);
        this.Listen<Game.UserLoaded>(OnUserLoaded);
    }

    /// <summary>Heard at once, and forgotten unless <see cref="ApplyVolume"/> follows.</summary>
    public void SetVolume(Channel channel, float value)
    {
        if (channel == Channel.Music)
        {
            Sounds.SetVolume(SoundGroup.Music, value);
            return;
        }

        Sounds.SetVolume(SoundGroup.Ambience, value);
        Sounds.SetVolume(SoundGroup.Effects, value);
    }

    /// <summary>As it was stored last.</summary>
    public float GetVolume(Channel channel) => channel == Channel.Music ? Settings.MusicVolume : Settings.SoundsVolume;

    /// <summary>Stores what is heard now.</summary>
    public void ApplyVolume()
    {
        Settings.SetMusicVolume(Sounds.GetVolume(SoundGroup.Music));
        Settings.SetSoundsVolume(Sounds.GetVolume(SoundGroup.Effects));
    }

    private void OnUserLoaded(Game.UserLoaded loaded)
    {
        SetVolume(Channel.Music, GetVolume(Channel.Music));
        SetVolume(Channel.Sounds, GetVolume(Channel.Sounds));
    }
}
