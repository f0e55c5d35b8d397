namespace Bramblemane.Game;

/// <summary>
/// Fills a place with horses, to see how they look and live together: the player's own first, then pairs of chance genes
/// with their foals. Those belong to nobody, and nothing of them is saved.
/// </summary>
public sealed class PaddockFiller : Component
{
    public HorseBreed[] Breeds = [];

    public int Count = 20;

    public int PerRow = 9;

    /// <summary>Between neighbours and between rows.</summary>
    public Vector2 Spacing = new(2.6f, 5);

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    protected override void OnStart()
    {
        var own = _userManager.LocalUser.Horses.Befriended
            .Where(entry => _horseManager.GetDevelopmentState(entry) != HorseManager.DevelopmentState.Fetus)
            .Select(_horseManager.GenerateHorseDataInstance)
            .Take(Count)
            .ToArray();
        var strangers = Enumerable.Range(0, Count).SelectMany(family => NewFamily(Breeds[family % Breeds.Length])).Take(Count - own.Length);
        foreach (var (place, instance) in strangers.Concat(own).Index())
        {
            Place(instance, place);
        }
    }

    /// <summary>The foal stands between its parents.</summary>
    private HorseDataInstance[] NewFamily(HorseBreed breed)
    {
        var (mother, father) = (HorseDataInstance.NewExample(breed), HorseDataInstance.NewExample(breed));
        var bred = _timeManager.UtcNow().AddMinutes(-_horseManager.FetusToFoalTime - 1);
        var foal = new HorseEntry(
            new HorsesModel.HorseData { HorseModel = _horseFactoryManager.GenerateFoalModel(mother, father) },
            new HorsesModel.HorseBredData { CreationTimeTicks = bred.Ticks });
        return [mother, _horseManager.GenerateHorseDataInstance(foal), father];
    }

    private void Place(HorseDataInstance instance, int place)
    {
        const float Heading = 140;
        const float MostAskew = 15;
        var (row, column) = Math.DivRem(place, PerRow);
        var spot = Transform.Position + new Vector3((column - ((PerRow - 1) / 2f)) * Spacing.X, 0, row * Spacing.Y);
        if (Navigation.TryFindNearest(spot, Spacing.Y, out var ground))
        {
            var heading = Turn.Yaw(Heading + float.Lerp(-MostAskew, MostAskew, Chance.Source.NextSingle()));
            var horse = _horseFactoryManager.CreateTameHorse(instance, ground, heading);
            horse.StartRoutine(CoGrazeSoon(horse));
        }
    }

    /// <summary>First they stand to be looked at.</summary>
    private static IEnumerator<Wait?> CoGrazeSoon(Horse horse)
    {
        yield return Wait.Seconds(new BetweenValues(2, 12).Random);
        horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
    }
}
