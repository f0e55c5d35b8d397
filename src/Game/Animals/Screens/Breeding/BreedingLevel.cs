namespace Bramblemane.Game;

/// <summary>Puts the newborn foal into the scene, whether it was born before the player came or while the player is there.</summary>
public sealed class BreedingLevel : Component
{
    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Authored]
    [Required]
    private Transform _foalSpawnPoint = null!;

    /// <summary>A birth that fell due in another area may be told just as this scene starts, so there is never more than one.</summary>
    public void CreateFoal(HorseEntry horseEntry)
    {
        HorseFactoryManager.RemoveFromWorld(horseEntry);
        _horseFactoryManager.CreateTameHorse(_horseManager.GenerateHorseDataInstance(horseEntry), _foalSpawnPoint.Position, _foalSpawnPoint.Rotation);
    }

    protected override void OnStart()
    {
        this.Listen<Horse.FoalDevelopmentEvent>(OnFoalDevelopment);
        if (_horseManager.GetBreedingFoalModel(HorseManager.DevelopmentState.FoalUnclaimed) is { } foal)
        {
            CreateFoal(foal);
        }
    }

    private void OnFoalDevelopment(Horse.FoalDevelopmentEvent development)
    {
        if (development.FoalState == HorseManager.DevelopmentState.FoalUnclaimed)
        {
            CreateFoal(development.HorseEntry);
        }
    }
}
