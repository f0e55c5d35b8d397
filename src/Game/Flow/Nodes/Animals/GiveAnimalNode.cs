namespace Bramblemane.Game;

/// <summary>Gives the player a horse or a companion, or brings one of the player's own along.</summary>
public sealed class GiveAnimalNode : AnimalGiftNode
{
    public Input<AnimalBreed> Breed;

    [RunnerInput]
    public void SetActive() => Select();

    protected override AnimalBreed? FindBreed() => Breed.Read();
}
