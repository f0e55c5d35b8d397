namespace Bramblemane.Game;

/// <summary>A friend's horse.</summary>
public sealed class HorseNetworkHusk : NetworkHusk
{
    [Sibling]
    public HorseData HorseData { get; private set; } = null!;

    /// <summary>A rider hangs below the horse, and would go with it.</summary>
    public override void Remove()
    {
        foreach (var rider in SceneObject.GetAllInChildren<PlayerNetworkHuskHorse>().ToArray())
        {
            rider.Dismount();
        }

        base.Remove();
    }

    /// <summary>Horses without an owner here wear no tack, but this one belongs to a friend.</summary>
    protected override void OnStart() => HorseData.Parts?.ShowTack(HorseData.Data!.Breed.SpeciesType == SpeciesType.Horse);
}
