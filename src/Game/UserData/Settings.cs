/*
 * Stores the volumes, the ids of news and adventure passes last shown, and the time of the review
 * prompt. Reads go straight to the model; the setters all pass through Set, which writes and marks
 * the save as changed only when the value differs.
 */
namespace Bramblemane.Game;

/// <summary>What this device remembers of its player's wishes, and of what they have been shown.</summary>
public sealed class SettingsModel
{
    /// <summary>
    /// Both volumes run from 0 to 1 and start at full.
    /// </summary>
    public float MusicVolume = 1;
    public float SoundsVolume = 1;
    public string LastNewsIdSeen = "";
    public string LastAdventurePassIdSeen = "";
    public string LastAdventurePassIdExpiring = "";
    public long LastTimeReviewPromptWasShown;
}

public class SettingsView(SettingsModel model)
{
    protected SettingsModel Model => model;

    public float MusicVolume => model.MusicVolume;

    public float SoundsVolume => model.SoundsVolume;

    public string LastNewsIdSeen => model.LastNewsIdSeen;

    public string LastAdventurePassIdSeen => model.LastAdventurePassIdSeen;

    public string LastAdventurePassIdExpiring => model.LastAdventurePassIdExpiring;

    public long LastTimeReviewPromptWasShown => model.LastTimeReviewPromptWasShown;
}

public sealed class SettingsController(SettingsModel model, DataMonitor monitor) : SettingsView(model)
{
    /// <summary>
    /// Values outside the range are cut to it: 1.4 is stored as 1 and -0.2 as 0.
    /// </summary>
    public void SetMusicVolume(float volume) => Set(ref Model.MusicVolume, Math.Clamp(volume, 0, 1));

    public void SetSoundsVolume(float volume) => Set(ref Model.SoundsVolume, Math.Clamp(volume, 0, 1));

    public void SetLastNewsIdSeen(string id) => Set(ref Model.LastNewsIdSeen, id);

    public void SetLastAdventurePassIdSeen(string id) => Set(ref Model.LastAdventurePassIdSeen, id);

    public void SetLastAdventurePassIdExpiring(string id) => Set(ref Model.LastAdventurePassIdExpiring, id);

    public void SetLastTimeReviewPromptWasRequested(long ticks) => Set(ref Model.LastTimeReviewPromptWasShown, ticks);

    /// <summary>
    /// Takes the field by reference, so one method serves floats, strings and ticks. Strings are
    /// compared by their content, so setting an equal id again causes no save.
    /// </summary>
    private void Set<T>(ref T stored, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(stored, value))
        {
            stored = value;
            monitor.SetChanged();
        }
    }
}
