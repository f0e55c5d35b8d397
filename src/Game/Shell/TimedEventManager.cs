namespace Bramblemane.Game;

/// <summary>Fires what was saved to happen at a certain time.</summary>
public sealed class TimedEventManager : Component
{
    public enum Type
    {
        FoalDevelopment,
    }
}
