/*
 * Turns the open tasks of the current quest into a list of places, which the mark and the arrow
 * reach through FindNearest. Quest events only note the step in _changedAt; OnLateStep rebuilds
 * the list in a later step, once no scene is loading and the user is loaded. Between rebuilds the
 * list stays the same, but whether a goal is open and how near it is are worked out at each read.
 */
namespace Bramblemane.Game;

/// <summary>Knows where in the present area the current quest goes on, or by which ways one gets there.</summary>
public sealed class QuestGoals : Component
{
    private readonly List<Goal> _goals = [];

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>The step of the last change that the goals do not show yet.</summary>
    private long? _changedAt = 0;

    public IEnumerable<Transform> Open => _goals.Where(goal => goal.IsOpen).Select(goal => goal.Transform);

    /// <summary>Null also while the player stands in it, or is busy with a wild animal.</summary>
    public Transform? FindNearest()
    {
        if (_goals.Count == 0
            || GameLevel.Instance?.Player is not { } player
            || _befriendingManager.State == BefriendingManager.BefriendingState.InsideTriggerBefriending)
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

        // Only the nearest goal's area is tested: standing in it gives null even if another goal
        // is open further off.
        return nearest?.Area?.Contains(player.Transform.Position) == true ? null : nearest?.Transform;
    }

    protected override void OnWake() =>
        this.Listen<Quest2.ChangedEvent>(changed => _changedAt = changed.Quest.Type == QuestType.DailySubQuest ? _changedAt : Clock.Step);

    protected override void OnLateStep()
    {
        // A step later: a changed quest may add people to the scene or remove them.
        if (Clock.Step > _changedAt && !_sceneManager.IsLoading && !_sceneManager.IsLoadingAdditive && _userManager.LocalUser is { IsLoaded: true })
        {
            // A comparison with null is false, so nothing is collected again until an event notes
            // a new step.
            _changedAt = null;
            Collect();
        }
    }

    private void Collect()
    {
        _goals.Clear();
        var quests = _userManager.LocalUser.Quests2;
        foreach (var task in quests.GetCurrentQuest() is { } quest ? quests.GetOpenTasks(quest) : [])
        {
            // Inactive markers and things are collected too, as IsOpen checks at each read whether
            // they are active by then.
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
            // This counts the whole list, not this task's share. If the first task lies elsewhere
            // and yields two exits, a second task's own places here still join them, but its exits
            // do not.
            if (_goals.Count == 0 && Ways.FindArea(task) is { } elsewhere)
            {
                _goals.AddRange(Ways.FindExits(elsewhere).Select(exit => new Goal(exit.Transform, task)));
            }
        }
    }

    private sealed record Goal(Transform Place, Quest2BaseTaskAsset Task, int? Number = null, QuestAreaMarker? Area = null)
    {
        public Transform Transform => Area?.HomeOfAnimal?.Resident?.Transform ?? Place;

        /// <summary>
        /// The object may have been destroyed since the last Collect, so that is checked first.
        /// </summary>
        public bool IsOpen => Place.SceneObject.IsAlive()
            && Place.SceneObject.IsActive
            && !(Number is { } number && Task is Quest2CounterTaskAsset counter && counter.HasCounted(number));
    }
}
