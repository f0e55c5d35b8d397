namespace Bramblemane.Game;

/// <summary>How an animator is told what to play.</summary>
public enum AnimationType
{
    Undefined,
    OneShot,
    Looping,
    ReactToAccessory,
    Integer,
    Trigger,
    Boolean,
}
