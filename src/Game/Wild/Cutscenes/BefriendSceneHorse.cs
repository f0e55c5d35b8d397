namespace Bramblemane.Game;

/// <summary>The cut-scene with a horse or an alpaca.</summary>
public sealed class BefriendSceneHorse : BefriendScene
{
    private const string Mouth = "SlotMouth";

    private Horse _horse = null!;
    private CareSpots? _spots;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    /// <summary>An alpaca carries its head elsewhere.</summary>
    [Authored]
    [Required]
    private Timeline _alpacaIn = null!;

    [Authored]
    [Required]
    private Timeline _alpacaLoop = null!;

    [Authored]
    [Required]
    private Timeline _alpacaOut = null!;

    /// <summary>The player's, which find the head of a horse of any size. An alpaca has only one.</summary>
    [Authored]
    [Required]
    private CaringHands _hands = null!;

    [Authored]
    [Required]
    private CareGesture _offering = null!;

    [Authored]
    [Required]
    private CareGesture _stroking = null!;

    /// <summary>What appears where the two touch.</summary>
    [Authored]
    [Required]
    private SceneObject _touch = null!;

    [Authored]
    [Required]
    private VirtualCamera _view = null!;

    /// <summary>Where the horse for which the scene was laid out carries its mouth. A smaller one comes nearer, and is looked at lower.</summary>
    [Authored]
    private Vector3 _mouthOfHorse = new(0, 1.45f, 1.33f);

    protected override IBefriendable? Friend => _horse.OrNone();

    protected override string AnalyticsEvent => AnalyticsConstants.Events.HorseAction.Befriended;

    public void Setup(Horse horse, Action onDestroy)
    {
        _horse = horse;
        SetupInternal(onDestroy);
    }

    protected override void SpawnAnimal(Transform parent)
    {
        var data = _horse.HorseData.Data!;
        var figure = _horseFactoryManager.CreateDisplayHorse(data, parent.Position, parent.Rotation, parent);
        Bind("Horse Animation Controller", figure);
        if (data.Breed.SpeciesType == SpeciesType.Alpaca)
        {
            UseTimelines(_alpacaIn, _alpacaLoop, _alpacaOut);
            return;
        }

        var pose = figure.RequireInChildren<SkeletonPose>();
        var smaller = _mouthOfHorse - pose.InModel(pose.Skeleton!.IndexOf(Mouth)).Position;
        figure.Transform.LocalPosition = new Vector3(0, 0, smaller.Z);
        _view.LookOffset = new Vector3(0, -smaller.Y / 2, 0);
        _spots = figure.RequireInChildren<CareSpots>();
    }

    protected override void BeginOffering()
    {
        if (_spots?.Find(EmotePlayerHorseType.Treat) is { } mouth)
        {
            _hands.Touch(mouth, _offering, treat: null);
            _touch.Transform.Position = mouth.PlaceAt(0.5f);
        }
    }

    protected override void BeginStroking()
    {
        if (_spots?.Find(EmotePlayerHorseType.Pet) is { } cheek)
        {
            _hands.Touch(cheek, _stroking, treat: null);
        }
    }

    protected override void MakeDocile()
    {
        if (_horse.IsAlive())
        {
            _horse.IsBefriended = true;
            _horse.FSM.SetState(HorseFSM.AIStates.Docile);
        }
    }
}
