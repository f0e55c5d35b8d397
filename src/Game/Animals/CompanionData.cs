namespace Bramblemane.Game;

/// <summary>Tells which companion an object of the world is, wild or at the player's side.</summary>
public sealed class CompanionData : Component
{
    public CompanionDataInstance? Data { get; private set; }

    public void Setup(CompanionDataInstance dataInstance) => Data = dataInstance;
}
