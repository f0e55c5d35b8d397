namespace Bramblemane.Game;

/// <summary>Throws a treat before a wild animal, lets the animal take or refuse it, and knows which one it is after.</summary>
public sealed class AnimalBaitController : Component
{
    private const float DefaultEatTime = 10;
    private const float GroundSearch = 10;
    private const float Facing = 0.99f;

    private IBefriendable _animal = null!;
    private AssetDBEntryAsset? _selectedBait;
    private AssetDBEntryAsset? _eatingBait;
    private Vector3 _baitPosition;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>Is turned to the player; its first child marks where the treat lands.</summary>
    [Authored]
    [Required]
    private Transform _baitTargetParent = null!;

    /// <summary>Names of the layers that count as ground.</summary>
    [Authored]
    private string[] _terrainLayer = [];

    /// <summary>In degrees a second.</summary>
    [Authored]
    private float _animalRotationSpeed = 360;

    [Authored]
    [Required]
    private Template _treatThrowerTemplate = null!;

    /// <summary>Set when a treat lands, until the animal has turned to it.</summary>
    public bool GotNewBait { get; set; }

    public TreatThrower? TreatThrower { get; private set; }

    public bool HaveSelectedBait => _selectedBait is not null;

    public bool IsEatingBait => _eatingBait is not null;

    /// <summary>Empty until the animal has accepted a treat.</summary>
    public string TreatId => _eatingBait?.Id ?? "";

    public void SelectBait(AssetDBEntryAsset item)
    {
        ClearBait();
        _selectedBait = item;
        RollBait(item);
    }

    /// <summary>The treat has landed; the player learns what the breed makes of it.</summary>
    public void StartEatingBait()
    {
        if (_selectedBait is not { } bait)
        {
            return;
        }

        GotNewBait = true;
        var isAccepted = _animal.HasAcceptedBait(bait);
        _userManager.LocalUser.TreatPreferences.AddKnownTreatPreference(_animal.Wild.Breed, bait, isAccepted);
        if (isAccepted)
        {
            _eatingBait = bait;
        }
        else
        {
            _animal.DeclineBait();
        }
    }

    public void ClearBait()
    {
        (_selectedBait, _eatingBait) = (null, null);
        TreatThrower.OrNone()?.SceneObject.Destroy();
        TreatThrower = null;
    }

    /// <summary>Turns the animal for one step; true once it faces the treat.</summary>
    public bool UpdateAnimalRotationTowardsBait()
    {
        var direction = VectorUtils.FlatDirection(Transform.Position, _baitPosition);
        if (direction == Vector3.Zero || Vector3.Dot(direction, Transform.Forward) >= Facing)
        {
            return true;
        }

        Roaming.TurnTowards(Transform, direction, _animalRotationSpeed * Clock.Delta);
        return false;
    }

    protected override void OnWake()
    {
        _animal = Require<IBefriendable>();
    }

    protected override void OnEnable() => this.ListenWhileEnabled<Animal.BefriendEvent>(_ => ClearBait());

    protected override void OnDisable() => ClearBait();

    private static float EatTimeOf(AssetDBEntryAsset item) => item.GetComponent<AssetDBTreatThiefComponent>() is { IsBait: true }
        ? TreatThrower.ForThieves
        : item.GetComponent<AssetDBTreatComponent>()?.EatTime ?? DefaultEatTime;

    private void RollBait(AssetDBEntryAsset item)
    {
        var from = _gameLevel.Player!.Transform.Position;
        SetBaitPosition(from);
        TreatThrower = _treatThrowerTemplate.Instantiate().Require<TreatThrower>();
        TreatThrower.Setup(from, _baitPosition, _animal, item, EatTimeOf(item));
        _animal.SetAlerted();
        EventManager<Horse.HorseChangedTreatEvent>.Invoke(new(Horse.HorseChangedTreatEvent.EventType.RollBait, item));
    }

    private void SetBaitPosition(Vector3 player)
    {
        _baitTargetParent.Rotation = Turn.Look(VectorUtils.FlatDirection(Transform.Position, player));
        _baitPosition = _baitTargetParent.Children[0].Position;
        var ground = Layers.Mask(_terrainLayer);
        if (Physics.Cast(new Ray(_baitPosition, Vector3.UnitY), out var hit, GroundSearch, ground)
            || Physics.Cast(new Ray(_baitPosition, -Vector3.UnitY), out hit, GroundSearch, ground))
        {
            _baitPosition = hit.Point;
        }
    }
}
