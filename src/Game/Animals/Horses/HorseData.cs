namespace Bramblemane.Game;

/// <summary>
/// Tells which horse an object of the world is, and gives it its body. It stands first on the object: everything else
/// there asks it while waking.
/// </summary>
public sealed class HorseData : Component, IChecksContent
{
    private static HorseDataInstance? _pendingInstance;
    private static bool _pendingSpawnHorseModel = true;

    [Inject]
    private HorseManager _horseManager = null!;

    static HorseData() => RunStatics.Register(() =>
    {
        _pendingInstance = null;
        _pendingSpawnHorseModel = true;
    });

    /// <summary>For horses that a scene places by hand.</summary>
    [Authored]
    public Predefined Predefinition { get; private set; } = new();

    public HorseDataInstance? Data { get; private set; }

    public HorseParts? Parts { get; private set; }

    public Animator? Animator { get; private set; }

    /// <summary>A foal that grows up keeps its small body until it is made anew, which may be an hour later.</summary>
    public bool HasFoalBody { get; private set; }

    /// <summary>Says which horse the next object to wake is; call it just before making the object.</summary>
    public static void PreInstantiate(HorseDataInstance data, bool spawnHorseModel)
    {
        _pendingInstance = data;
        _pendingSpawnHorseModel = spawnHorseModel;
    }

    public void Setup(HorseDataInstance dataInstance) => Data = dataInstance;

    public void CheckContent(Action<string, string> report)
    {
        if ((Predefinition.Breed is null) != (Predefinition.Skill is null))
        {
            report(nameof(Predefinition), Predefinition.Skill is null ? "Breed is defined but not skill." : "Skill is defined but not breed.");
        }
    }

    protected override void OnWake()
    {
        if (_pendingInstance is null && Predefinition.Breed is { } breed)
        {
            var model = _horseManager.GenerateHorseModel(breed);
            PreInstantiate(new HorseDataInstance(model, breed, Predefinition.Skill!), Predefinition.GenerateHorseModel);
        }

        if (_pendingInstance is null)
        {
            Log.OE(this, "No pending HorseDataInstance available.");
            return;
        }

        Data = _pendingInstance;
        _pendingInstance = null;
        SetupMesh(Data);
    }

    private void SetupMesh(HorseDataInstance data)
    {
        var model = _pendingSpawnHorseModel ? SpawnModel(data) : FindModel();
        if (model is null)
        {
            return;
        }

        Parts = model.Get<HorseParts>();
        Animator = model.Get<Animator>();
        Animator?.Update(0);
    }

    private SceneObject? FindModel() =>
        Transform.Children.Select(child => child.SceneObject.GetInChildren<HorseParts>()).LastOrDefault(parts => parts is not null)?.SceneObject;

    private SceneObject? SpawnModel(HorseDataInstance data)
    {
        RemoveFirstChild();
        HasFoalBody = _horseManager.IsFoal(data.Entry);
        var template = HasFoalBody ? data.Breed.FoalTemplate : data.Breed.Template;
        if (template is null)
        {
            Log.OE(SceneObject, "Template does not exist in", data.Breed.Name);
            return null;
        }

        var model = template.Instantiate(Transform);
        model.Transform.SiblingIndex = 0;
        return model;
    }

    /// <summary>
    /// The child only helps authors to lay out a scene. Destroyed objects live until the step ends, so it is also taken
    /// out of the hierarchy at once.
    /// </summary>
    private void RemoveFirstChild()
    {
        if (Transform.Children.Count > 0)
        {
            var standIn = Transform.Children[0].SceneObject;
            standIn.Destroy();
            standIn.ActiveSelf = false;
        }
    }

    public sealed class Predefined
    {
        public HorseBreed? Breed;

        public Skill? Skill;

        public bool GenerateHorseModel = true;
    }
}
