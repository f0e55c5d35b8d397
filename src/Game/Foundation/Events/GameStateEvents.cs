namespace Bramblemane.Game;

/// <summary>The run as a whole.</summary>
public static class Game
{
    /// <summary>The player's record is there, from the local files alone or after the online load.</summary>
    public record struct UserLoaded(bool Local);
}

/// <summary>Scenes the player watches.</summary>
public static class Cutscenes
{
    public record struct CutsceneChangedEvent(bool Entered);
}

/// <summary>The device's way to the network.</summary>
public static class Connection
{
    public record struct ConnectionChangedEvent(bool IsConnected);
}

/// <summary>The places of the overworld.</summary>
public static class Areas
{
    /// <summary>A place can be travelled to from now on; no scene only draws attention to the map.</summary>
    public record struct UnlockedEvent(SceneAsset? Scene)
    {
        public readonly bool FlashButtonOnUnlock => Scene?.FlashButtonOnUnlock ?? true;
    }
}

/// <summary>The story's own memory: flags, counters, timers.</summary>
public static class StorageParameters
{
    /// <summary>Raised after every write; only integers tell their previous value.</summary>
    public record struct ChangedEvent(StorageParameter StorageParameter, int PreviousIntValue = 0);
}

/// <summary>Events of the calendar.</summary>
public static class Happening
{
    public record struct HappeningStarted(HappeningAsset Happening);

    public record struct HappeningEnded(HappeningAsset Happening);
}

/// <summary>Items that come back to the world before their time.</summary>
public static class ItemRespawn
{
    public record struct ItemRespawnEvent(string ItemId);
}
