namespace Bramblemane.Game;

/// <summary>Gives the player a companion, or brings one of the player's own along.</summary>
public sealed class PlayerPetsNode : AnimalGiftNode
{
    [Required]
    public Input<CompanionBreed> Type;

    [RunnerInput]
    public void Set() => Select();

    protected override AnimalBreed FindBreed() => Type.Read() ?? throw NodeError("Type is not set.");
}
