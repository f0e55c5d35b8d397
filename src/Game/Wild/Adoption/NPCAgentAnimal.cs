namespace Bramblemane.Game;

/// <summary>What reaching a wild horse and reaching a wild critter have in common: the cut-scene, then room at home and a name.</summary>
public abstract class NPCAgentAnimal : NPCAgent, IEditorNPCAgentHorse
{
    private Routine? _adoption;
    private bool _isInScene;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    [Opens<NamingWindow>]
    private WindowHandle _namingWindow = null!;

    [Authored]
    [Required]
    [Opens<NewAnimalFriendshipWindow>]
    private WindowHandle _buySlotWindow = null!;

    [Authored]
    [Required]
    private SceneLinkAsset _befriendScene = null!;

    /// <summary>From the touch to the end of the cut-scene, and while the player takes it home: nobody may replace it then.</summary>
    public bool IsBeingAdopted => _isInScene || _adoption is { HasEnded: false };

    protected abstract IBefriendable Friend { get; }

    protected User User => _userManager.LocalUser;

    protected DialogueManager DialogueManager => _dialogueManager;

    protected GameLevel GameLevel => _gameLevel;

    protected SceneManager SceneManager => _sceneManager;

    protected BefriendingManager BefriendingManager => _befriendingManager;

    public void EditorBefriendNow()
    {
        ActivateWild();
        _uiManager.CloseAllWindows();
    }

    protected static T DriverOf<T>(Scene scene)
        where T : Component =>
        scene.Roots.Select(root => root.GetInChildren<T>()).FirstOrDefault(driver => driver is not null)
        ?? throw new InvalidOperationException($"The scene {scene.Name} has no {typeof(T).Name}.");

    /// <summary>It has been reached, and fears the player no more.</summary>
    protected abstract void Calm();

    /// <summary>Hands the animal to the loaded cut-scene.</summary>
    protected abstract void SetupScene(Scene scene, Action onDestroy);

    /// <summary>Makes the animal the player's own.</summary>
    protected abstract IEnumerator<Wait?> CoAdd(string name);

    protected void ActivateWild()
    {
        _isInScene = true;
        Friend.Wild.SetDetectionTriggerMinimizeRadius();
        Calm();
        _befriendingManager.BefriendingSuccessful();
        _sequenceManager.Enqueue(SequenceOrderType.Befriending_Scene, PlayScene, owner: this);
    }

    protected void Adopt(bool asksFirst)
    {
        if (!IsBeingAdopted)
        {
            _adoption = StartRoutine(CoAdopt(asksFirst));
        }
    }

    protected override void OnWake()
    {
        base.OnWake();
    }

    protected override void OnDisable() => StopRoutines();

    /// <summary>Input goes only now that the turn has come: until then the player may have a window to close.</summary>
    private void PlayScene(int turn)
    {
        _inputManager.DisableInputModule();
        _sceneManager.PushAdditiveScene(_befriendScene, scene =>
        {
            _inputManager.EnableInputModule();
            SetupScene(scene, onDestroy: () =>
            {
                _isInScene = false;
                _sequenceManager.Finish(turn);
            });
        });
    }

    private IEnumerator<Wait?> CoAdopt(bool asksFirst)
    {
        var breed = Friend.Wild.Breed;
        if (asksFirst)
        {
            var offer = _uiManager.OpenWindowAsync<NewAnimalFriendshipWindow>(_buySlotWindow, window => window.Setup(Friend));
            yield return offer;
            if (offer.Window is not { AddedAnimal: true })
            {
                yield break;
            }
        }

        var name = breed.FixedCharacterName;
        if (!breed.UseFixedCharacterName)
        {
            var naming = _uiManager.OpenWindow<NamingWindow>(_namingWindow);
            string? chosen = null;
            naming.OnWindowClosed += _ => chosen = naming.FullNameWithoutSpace;
            yield return Wait.Until(() => chosen is not null);
            name = chosen!;
        }

        yield return StartRoutine(CoAdd(name));
    }
}
