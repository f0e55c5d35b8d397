namespace Bramblemane.Game;

/// <summary>Lets a breed that content holds back be met in the wild from the next deal on.</summary>
public sealed class SpawnerBreedNode : FlowRunnerNode
{
    [Required]
    public AnimalBreed Breed = null!;

    [RunnerInput]
    public void Activate()
    {
        if (Breed.SpawnComponent is { Activated: false })
        {
            User.Spawns.AddChangedItem(Breed.Id);
        }
    }
}
