namespace Bramblemane.Game;

/// <summary>Knows the treat that an animal is after.</summary>
public sealed class AnimalBaitController : Component
{
    public bool IsEatingBait { get; private set; }

    public bool HaveSelectedBait { get; private set; }
}
