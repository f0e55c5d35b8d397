namespace Bramblemane.Game;

/// <summary>Knows the breeds of horses and what belongs to them.</summary>
public sealed class HorseManager : Component
{
    public enum DevelopmentState
    {
        Fetus,
        FoalUnclaimed,
        FoalClaimed,
        Adult,
    }
}
