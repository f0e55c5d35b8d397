namespace Bramblemane.Game;

/// <summary>Travel from one game scene to another.</summary>
public static class Scenes
{
    /// <summary>Each switch raises every type once, in this order.</summary>
    public record struct ChangedEvent(ChangedEvent.EventType Type, SceneAsset? From, SceneAsset? To)
    {
        public enum EventType
        {
            WillChange,
            Unloaded,
            Loaded,
            Complete,
        }
    }

    public record struct AdditiveChangedEvent(AdditiveChangedEvent.EventType Type, SceneLinkAsset Scene)
    {
        public enum EventType
        {
            Loaded,
            Unloaded,
        }
    }

    /// <summary>How far loading has come, from 0 to 1.</summary>
    public record struct LoadingPercentEvent(float Percent);

    public record struct OverworldMapChangedEvent(bool Opened);
}
