using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Makes the horses that stand in the world, and lets two of them have a foal.</summary>
public sealed class HorseFactoryManager : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private TimedEventManager _timedEventManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Authored]
    [Required]
    private Template _templateHorse = null!;

    [Authored]
    [Required]
    private Template _templateAlpaca = null!;

    [Authored]
    [Required]
    private Template _templateDisplayHorse = null!;

    [Authored]
    [Required]
    [Opens<NamingWindow>]
    private WindowHandle _namingWindow = null!;

    [Authored]
    private float _alpacaDisplayScale = 0.89f;

    private HorsesController Horses => _userManager.LocalUser.Horses;

    public static Horse[] FindInWorld(HorseEntry entry) => [.. SceneLoader.FindAll<Horse>().Where(horse => horse.HorseData.Data?.Entry == entry)];

    public static void RemoveFromWorld(HorseEntry entry) => Array.ForEach(FindInWorld(entry), RemoveFromWorld);

    /// <summary>A rider hangs below the horse's object, and has to get off before that is destroyed.</summary>
    public static void RemoveFromWorld(Horse horse)
    {
        if (GameLevel.Instance?.Player is { } player && player.Horse.MountedHorse == horse)
        {
            player.Horse.Dismount();
        }

        horse.SceneObject.Destroy();
    }

    public Horse CreateWildHorse(HorseDataInstance instance, Vector3 position, Quaternion rotation, HorseFSM.AIStates startingState)
    {
        var isAlpaca = instance.Breed.SpeciesType == SpeciesType.Alpaca;
        var horse = Create(isAlpaca ? _templateAlpaca : _templateHorse, instance, position, rotation);
        horse.SceneObject.Name = $"{(isAlpaca ? "Alpaca" : "Horse")} [{instance.Breed.HumanName}][{instance.Skill.Name}]";
        horse.IsWild = true;
        horse.FSM.SetState(startingState);
        return horse;
    }

    public Horse CreateTameHorse(HorseDataInstance instance, Vector3 position, Quaternion rotation)
    {
        var horse = Create(_templateHorse, instance, position, rotation);
        horse.SceneObject.Name = $"Horse [{instance.Breed.HumanName}][{instance.Skill.Name}]";
        horse.SetTame();
        return horse;
    }

    /// <summary>Makes one of the player's horses at the player's side; null when there is no room for it.</summary>
    public Horse? CreateBesidePlayer(HorseEntry entry) =>
        GameLevel.Instance?.Player is { } player && NavMeshUtils.DetermineSafeSpawn(player.Transform, out var position, out var rotation)
            ? CreateTameHorse(_horseManager.GenerateHorseDataInstance(entry), position, rotation)
            : null;

    /// <summary>Brings the player's main horse, in place of the one that stands in the world; null when there is no room for it.</summary>
    public Horse? SpawnActiveHorse() => Horses.Active is { } entry ? BringAsActive(entry) : null;

    /// <summary>Brings a horse as the main one, in place of the one before it, which grazes on where all horses stand.</summary>
    public Horse? BringAsActive(HorseEntry entry)
    {
        if (CreateBesidePlayer(entry) is not { } horse)
        {
            return null;
        }

        var level = GameLevel.Instance!;
        level.Player!.Horse.Dismount();
        if (level.SceneInformation is { IsStable: true })
        {
            level.ActiveHorse.OrNone()?.FSM.SetState(HorseFSM.AIStates.TameGracing);
        }
        else
        {
            level.ActiveHorse.OrNone()?.SceneObject.Destroy();
        }

        Horses.SetActive(horse);
        return horse;
    }

    /// <summary>A horse that is only shown, without any behaviour of its own.</summary>
    public SceneObject CreateDisplayHorse(HorseDataInstance instance, Vector3 position, Quaternion rotation, Transform? parent)
    {
        HorseData.PreInstantiate(instance, spawnHorseModel: true);
        var display = _templateDisplayHorse.Instantiate(position, rotation, parent);
        if (instance.Breed.SpeciesType == SpeciesType.Alpaca)
        {
            display.Transform.LocalScale = new Vector3(_alpacaDisplayScale);
        }

        display.Name = $"Horse Display [{instance.Breed.HumanName}]";
        return display;
    }

    /// <summary>Each call draws new genes and so may show another coat.</summary>
    public SceneObject CreateDisplayHorseByBreed(HorseBreed breed, Vector3 position, Quaternion rotation, Transform? parent) =>
        CreateDisplayHorse(_horseManager.GenerateHorseDataInstance(_horseManager.GenerateHorseModel(breed)), position, rotation, parent);

    /// <summary>A foal gets one whole strand from each parent, and the breed of one of them.</summary>
    public HorseModel GenerateFoalModel(HorseDataInstance parent1, HorseDataInstance parent2)
    {
        var strand1 = InheritedStrand(parent1.Model.HorseDNAPair);
        var strand2 = InheritedStrand(parent2.Model.HorseDNAPair);
        var breed = IsFirst() ? parent1.Breed : parent2.Breed;
        return _horseManager.GenerateHorseModel(breed.BreedOfFoals, new HorseDNAPair(strand1, strand2));
    }

    /// <summary>Does not check whether the two may have a foal: the caller has done so.</summary>
    public HorseEntry BreedTameHorses(HorseDataInstance parent1, HorseDataInstance parent2)
    {
        var foal = Horses.AddFoal(GenerateFoalModel(parent1, parent2), _timeManager.UtcNow().Ticks, new HorseGenealogy(parent1.Entry!, parent2.Entry!));
        SetupBreedingTimedEvents(foal);
        AnalyticsHelper.Event(Events.HorseAction.Bred, (Keys.Id, parent1.Breed.Id), (Keys.Id2, parent2.Breed.Id));
        return foal;
    }

    public void SetupBreedingTimedEvents(HorseEntry foal)
    {
        EventManager<Horse.FoalDevelopmentEvent>.Invoke(new(HorseManager.DevelopmentState.Fetus, foal));
        Schedule(foal, HorseManager.DevelopmentState.FoalUnclaimed, _horseManager.FetusToFoalTime);
    }

    /// <summary>Lets the player name the foal that waits. Without one nothing happens.</summary>
    public void ClaimFoal(Action onClaimed)
    {
        if (_horseManager.GetBreedingFoalModel(HorseManager.DevelopmentState.FoalUnclaimed) is { } foal)
        {
            StartRoutine(CoClaimFoal(foal, onClaimed));
        }
    }

    private static Horse Create(Template template, HorseDataInstance instance, Vector3 position, Quaternion rotation)
    {
        HorseData.PreInstantiate(instance, spawnHorseModel: true);
        return template.Instantiate(position, rotation).Require<Horse>();
    }

    private static bool IsFirst() => Chance.Source.NextSingle() > 0.5f;

    private static string InheritedStrand(HorseDNAPair parent) => IsFirst() ? parent.DNA1 : parent.DNA2;

    private IEnumerator<Wait?> CoClaimFoal(HorseEntry foal, Action onClaimed)
    {
        string? name = null;
        var window = _uiManager.OpenWindow<NamingWindow>(_namingWindow);
        window.OnWindowClosed += _ => name = window.FullNameWithoutSpace;
        yield return Wait.Until(() => name is not null);

        Horses.ClaimFoal(foal, name!, _timeManager.UtcNow().Ticks);
        EventManager<Horse.FoalDevelopmentEvent>.Invoke(new(HorseManager.DevelopmentState.FoalClaimed, foal));
        Schedule(foal, HorseManager.DevelopmentState.Adult, _horseManager.FoalToAdultTime);
        onClaimed();
    }

    private void Schedule(HorseEntry foal, HorseManager.DevelopmentState state, float minutes) =>
        _timedEventManager.Add(new TimedEvent
        {
            tickTime = _timeManager.UtcNow().AddMinutes(minutes).Ticks,
            eventType = TimedEventManager.Type.FoalDevelopment,
            dataArray = [state.ToString(), foal.Id.ToString(CultureInfo.InvariantCulture)],
        });
}
