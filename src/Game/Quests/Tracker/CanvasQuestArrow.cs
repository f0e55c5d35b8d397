namespace Bramblemane.Game;

/// <summary>Points from an oval around the middle of the screen to the nearest goal of the current quest, or the way to it, while that is out of view.</summary>
[OnRectangle]
public sealed class CanvasQuestArrow : Component
{
    private static readonly Vector2 Screen = new(Display.Width, Display.Height);

    private readonly List<Goal> _goals = [];

    /// <summary>With the tracker folded there is no arrow.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _questListOpenParameter = null!;

    [Authored]
    [Required]
    private Transform _goToPointer = null!;

    /// <summary>Points down while it is not turned.</summary>
    [Authored]
    [Required]
    private Transform _arrowGraphic = null!;

    /// <summary>Grows to its whole size between these two distances on the screen.</summary>
    [Authored]
    private float _unscaledArrowMaxRangeInPx = 1000;

    [Authored]
    private float _unscaledArrowMinRangeInPx = 500;

    [Authored]
    private float _farScale = 0.75f;

    [Authored]
    private float _tweenTimeIn = 0.1f;

    [Authored]
    private float _tweenTimeOut = 0.3f;

    /// <summary>A goal nearer than this to the screen's edge counts as out of view.</summary>
    [Authored]
    private Vector2 _arrowScreenPointBufferSize = new(60);

    [Authored]
    private Vector2 _circleBounds = new(300, 200);

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    private Tween? _arrowTween;

    /// <summary>
    /// The step of the last change for which the goals have not been looked up again; null when they are up to date.
    /// </summary>
    private long? _changedAt = 0;

    public bool IsShown { get; private set; }

    /// <summary>Where it may lead now; it points at the nearest.</summary>
    public IEnumerable<Transform> Goals => _goals.Where(goal => goal.IsOpen).Select(goal => goal.Transform);

    protected override void OnWake()
    {
        _goToPointer.LocalScale = Vector3.Zero;
        this.Listen<Quest2.ChangedEvent>(changed => _changedAt = changed.Quest.Type == QuestType.DailySubQuest ? _changedAt : Clock.Step);
    }

    protected override void OnLateStep()
    {
        // A step later: a changed quest may add people to the scene or remove them.
        if (Clock.Step > _changedAt && !_sceneManager.IsLoading && !_sceneManager.IsLoadingAdditive && _userManager.LocalUser is { IsLoaded: true })
        {
            _changedAt = null;
            CollectGoals();
        }

        var camera = _cameraManager.RenderingCamera?.Camera;
        _goToPointer.SceneObject.ActiveSelf = camera is not null && _uiManager.IsScreenFree;
        if (_goToPointer.SceneObject.ActiveSelf)
        {
            Toggle(FindGoal() is { } goal && TryPointAt(camera!.WorldToScreen(goal.Position)));
        }
    }

    private void CollectGoals()
    {
        _goals.Clear();
        var quests = _userManager.LocalUser.Quests2;
        foreach (var task in quests.GetCurrentQuest() is { } quest ? quests.GetOpenTasks(quest) : [])
        {
            _goals.AddRange(task switch
            {
                { Area: { } area } => SceneLoader.FindAll<QuestAreaMarker>(inactiveToo: true).Where(marker => marker.Area == area)
                    .Select(marker => new Goal(marker.Transform, task, marker.Number, marker)),
                { QuestObjective: { } objective } => SceneLoader.FindAll<QuestObjectiveBehaviour>(inactiveToo: true)
                    .Where(thing => thing.QuestObjective == objective)
                    .Select(thing => new Goal(thing.Transform, task, thing.Get<QuestObjectiveAgent>()?.Number)),
                { Actor: { } actor } => SceneLoader.FindAll<ActorBehaviour>().Where(person => person.Actor == actor)
                    .Select(person => new Goal(person.Transform, task)),
                _ => [],
            });
            if (_goals.Count == 0 && Ways.FindArea(task) is { } elsewhere)
            {
                _goals.AddRange(Ways.FindExits(elsewhere).Select(exit => new Goal(exit.Transform, task)));
            }
        }
    }

    /// <summary>Null also while the player stands in it.</summary>
    private Transform? FindGoal()
    {
        if (_goals.Count == 0
            || GameLevel.Instance?.Player is not { } player
            || _befriendingManager.State == BefriendingManager.BefriendingState.InsideTriggerBefriending
            || !_storageParametersManager.GetValueOrDefault(_questListOpenParameter))
        {
            return null;
        }

        Goal? nearest = null;
        var least = float.MaxValue;
        foreach (var goal in _goals)
        {
            if (goal.IsOpen && Vector3.Distance(goal.Transform.Position, player.Transform.Position) is var distance && distance <= least)
            {
                (nearest, least) = (goal, distance);
            }
        }

        return nearest?.Area?.Contains(player.Transform.Position) == true ? null : nearest?.Transform;
    }

    /// <summary>False for a point that is in view.</summary>
    private bool TryPointAt(Vector3 seen)
    {
        var middle = Screen / 2;
        var isBehind = seen.Z < 0;
        var way = (new Vector2(seen.X, seen.Y) - middle) * (isBehind ? -1 : 1);
        var inView = middle - _arrowScreenPointBufferSize;
        if (!isBehind && MathF.Abs(way.X) <= inView.X && MathF.Abs(way.Y) <= inView.Y)
        {
            return false;
        }

        // What lies behind is at the foot of the screen, though a camera that looks down has it above its own middle.
        way.Y = isBehind ? -MathF.Abs(way.Y) - inView.Y : way.Y;
        var place = Vector2.Normalize(way) * _circleBounds;
        var rest = way - place;
        var blend = Math.Clamp((_unscaledArrowMaxRangeInPx - rest.Length()) / (_unscaledArrowMaxRangeInPx - _unscaledArrowMinRangeInPx), 0, 1);
        _goToPointer.Position = new Vector3(middle + place, 0);
        _arrowGraphic.LocalRotation = Turn.FromDegrees(new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(rest.Y, rest.X)) + 90));
        _arrowGraphic.LocalScale = new Vector3(float.Lerp(_farScale, 1, blend));
        return true;
    }

    private void Toggle(bool isShown)
    {
        if (isShown == IsShown)
        {
            return;
        }

        IsShown = isShown;
        _arrowTween?.Stop();
        _arrowTween = isShown ? _goToPointer.TweenScale(1, _tweenTimeIn).Eased(Ease.InCubic) : _goToPointer.TweenScale(0, _tweenTimeOut).Eased(Ease.OutCubic);
    }

    private sealed record Goal(Transform Transform, Quest2BaseTaskAsset Task, int? Number = null, QuestAreaMarker? Area = null)
    {
        public bool IsOpen => Transform.SceneObject.IsAlive()
            && Transform.SceneObject.IsActive
            && !(Number is { } number && Task is Quest2CounterTaskAsset counter && counter.HasCounted(number));
    }
}
