namespace Bramblemane.Game;

/// <summary>Tells which companion an object of the world is, wild or at the player's side, and gives a wild one its body.</summary>
public sealed class CompanionData : Component
{
    private static CompanionDataInstance? _pendingInstance;
    private static bool _pendingSpawnMesh;

    [Inject]
    private CompanionManager _companionManager = null!;

    /// <summary>For companions that a scene places by hand.</summary>
    [Authored]
    private CompanionBreed? _predefinedType;

    [Authored]
    private bool _predefinedSpawnMesh;

    static CompanionData() => RunStatics.Register(() => (_pendingInstance, _pendingSpawnMesh) = (null, false));

    public CompanionDataInstance? Data { get; private set; }

    public Animator? Animator { get; private set; }

    /// <summary>Says which companion the next object to wake is; call it just before making the object.</summary>
    public static void PreInstantiate(CompanionDataInstance data, bool spawnMesh) => (_pendingInstance, _pendingSpawnMesh) = (data, spawnMesh);

    public void Setup(CompanionDataInstance dataInstance) => Data = dataInstance;

    protected override void OnWake()
    {
        if (_pendingInstance is null && _predefinedType is { } breed)
        {
            var model = _companionManager.GetCompanionModel(breed, breed.SpeciesTierData.Skill!);
            PreInstantiate(_companionManager.GenerateDataInstance(model), _predefinedSpawnMesh);
        }

        if (_pendingInstance is null)
        {
            Log.OE(this, "No pending CompanionDataInstance available.");
            return;
        }

        Data = _pendingInstance;
        _pendingInstance = null;
        SetupMesh(Data.Breed);
    }

    /// <summary>Pets bring their model along.</summary>
    private void SetupMesh(CompanionBreed breed)
    {
        if (!_pendingSpawnMesh)
        {
            Animator = SceneObject.GetInChildren<Animator>();
            return;
        }

        var model = breed.WildTemplate!.Instantiate(Transform);
        model.Transform.SiblingIndex = 0;
        Animator = model.Get<Animator>();
    }
}
