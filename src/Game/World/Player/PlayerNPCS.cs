namespace Bramblemane.Game;

/// <summary>Finds whom and what the player can turn to, walks there and activates it.</summary>
public sealed class PlayerNPCS : Component
{
    private const int MostHits = 32;

    private readonly List<NPCAgent> _agents = new(2);
    private readonly List<SceneObject> _searches = new(8);
    private readonly Collider[] _searchHits = new Collider[MostHits];
    private readonly RayHit[] _rayHits = new RayHit[4];

    [Sibling]
    private PlayerController _controller = null!;

    [Sibling]
    private PlayerHorse _horse = null!;

    private SceneObject? _target;
    private Vector3 _targetPosition;

    /// <summary>Where the player last was a step away from the place before, and when.</summary>
    private (Vector3 Place, double Time) _progress;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    /// <summary>Names of the layers that agents stand on.</summary>
    [Authored]
    private string[] _npcRaycastLayers = [];

    /// <summary>How far beyond its own width the player looks for agents.</summary>
    [Authored]
    private float _extraDistanceToSearchNPC = 1;

    /// <summary>What the button of the display would do something with, or null.</summary>
    public SceneObject? FirstSearchNPC => _searches.Count > 0 ? _searches[0] : null;

    /// <summary>Where distances are measured from: riders are where their horse is.</summary>
    private SceneObject Source => _horse.MountedHorse?.SceneObject ?? SceneObject;

    /// <summary>Fills <paramref name="results"/> with the agents of what is seen there; false when there are none.</summary>
    public bool FindNPCAgentOnScreenPosition(List<NPCAgent> results, Vector3 screenPoint)
    {
        results.Clear();
        if (_cameraManager.RenderingCamera?.Camera is not { } camera)
        {
            return false;
        }

        var ray = camera.RayThrough(new Vector2(screenPoint.X, screenPoint.Y));
        var count = Physics.CastAll(ray, _rayHits, camera.Far, Layers.Mask(_npcRaycastLayers), triggersToo: true);
        if (_rayHits.Take(count).Select(hit => hit.SceneObject.Get<StandsFor>()?.Meant ?? hit.SceneObject).FirstOrDefault(CanBeMeant) is { } tapped)
        {
            NPCAgentUtils.GetAgents(results, tapped);
        }

        return results.Count > 0;
    }

    /// <summary>
    /// Activates the agents of <paramref name="npc"/> when they are within reach, or else walks there if that is allowed.
    /// False when neither can be done.
    /// </summary>
    public bool TalkToNPC(SceneObject npc, bool canWalk)
    {
        // A walk that ended short of them may be asked for again.
        if (npc == _target && !_controller.IsPathComplete())
        {
            return true;
        }

        _target = null;
        NPCAgentUtils.GetAgents(_agents, npc);
        if (_agents.Count == 0)
        {
            return false;
        }

        return TryTalkToNPC(npc) || (canWalk && (TryKeepDistance(npc) || (CanGoTo(npc) && _controller.WalkToSceneObject(npc) && SetOutTo(npc))));
    }

    public void ResetNPC() => _target = null;

    protected override void OnStep()
    {
        FollowTarget();
        Search();
        ReachFriend();
    }

    /// <summary>
    /// A click never means the player's own horse, which often hides what is ahead of it, nor a quest's object while no
    /// task is about it.
    /// </summary>
    private bool CanBeMeant(SceneObject seen) => seen != Source && seen.Get<QuestObjectiveAgent>() is not { CanClickOn: false };

    /// <summary>To a wild animal the player only goes as near as it lets them, and while it looks up, nowhere but away from it for good.</summary>
    private bool CanGoTo(SceneObject npc) =>
        (!_befriendingManager.IsAnimalLookingUp || _befriendingManager.IsWayOut(npc))
        && (npc.Get<WildAnimal>() is { Enabled: true } || _agents.Exists(agent => agent.CanNavigateTo));

    /// <summary>A shy animal runs off when the player comes close, so the way to it ends where befriending can begin.</summary>
    private bool TryKeepDistance(SceneObject npc)
    {
        if (npc.Get<WildAnimal>() is not { IsShy: true } animal
            || Vector3.Distance(Transform.Position, npc.Transform.Position) > animal.RedLightGreenLight.BefriendHorseDistance)
        {
            return false;
        }

        _controller.Stop();
        return true;
    }

    /// <summary>Activates a shy animal that the player has come close enough to, without a press.</summary>
    private void ReachFriend()
    {
        if (_befriendingManager.ActiveBefriendingAnimal is { } animal && _searches.Contains(animal.SceneObject))
        {
            NPCAgentUtils.GetAgents(_agents, animal.SceneObject, checkActivatable: true);
            if (_agents.Count > 0)
            {
                TalkToNPC(animal.SceneObject, canWalk: false);
            }
        }
    }

    /// <summary>Activates what is within reach; <see cref="_agents"/> are those of <paramref name="npc"/>.</summary>
    private bool TryTalkToNPC(SceneObject npc)
    {
        if (!NPCAgentUtils.InRangeToTalkTo(Source, npc) && !IsHeldUpByFriendBefore(npc))
        {
            return false;
        }

        EventManager<Player.WalkedToNPCEvent>.Invoke(new(npc));
        _controller.Stop();

        // An agent that is activated may search for others and so change the list.
        foreach (var agent in _agents.ToArray())
        {
            if (agent.CanActivate)
            {
                EventManager<Player.PlayerActivatedNPCEvent>.Invoke(new(agent));
                agent.Activate();
            }
        }

        EventManager<Player.TalkedToNPCEvent>.Invoke(new(npc));
        return true;
    }

    /// <summary>
    /// Where a friend stands before a small thing or in a narrow place there may be no way past, so whoever gets no farther is near enough.
    /// A wild animal still wants to be reached.
    /// </summary>
    private bool IsHeldUpByFriendBefore(SceneObject npc)
    {
        const float Patience = 0.7f;
        const float PastFriend = 1.5f;
        var reach = NPCAgentUtils.CalcMinDistanceBetween(Source, npc) + PastFriend;
        return npc == _target
            && Clock.Time - _progress.Time > Patience
            && npc.Get<WildAnimal>() is not { Enabled: true }
            && NPCAgentUtils.CalcDistanceTo(Source, npc) <= reach
            && _controller.IsAtFriendOnWay(mostLeft: 2 * reach);
    }

    private bool SetOutTo(SceneObject npc)
    {
        _target = npc;
        _targetPosition = npc.Transform.Position;
        EventManager<Player.WalkingToNPCEvent>.Invoke(new(npc));
        return true;
    }

    private void FollowTarget()
    {
        const float Moved = 1e-10f;
        const float Step = 0.5f;
        if (_target is null || Vector3.Distance(Transform.Position, _progress.Place) > Step)
        {
            _progress = (Transform.Position, Clock.Time);
        }

        if (_target is not { } target)
        {
            return;
        }

        if (!target.IsAlive())
        {
            _controller.Stop();
            return;
        }

        NPCAgentUtils.GetAgents(_agents, target);
        if (TryTalkToNPC(target) || TryKeepDistance(target) || Vector3.DistanceSquared(target.Transform.Position, _targetPosition) < Moved)
        {
            return;
        }

        if (_controller.WalkToSceneObject(target))
        {
            SetOutTo(target);
        }
        else
        {
            _controller.Stop();
        }
    }

    private void Search()
    {
        _searches.Clear();
        var reach = _extraDistanceToSearchNPC + NPCAgentUtils.CalcWidth(Source);
        var count = Physics.OverlapSphere(Transform.Position, reach, _searchHits, Layers.Mask(_npcRaycastLayers), triggersToo: true);
        for (var index = 0; index < count; index++)
        {
            var found = _searchHits[index].SceneObject;
            NPCAgentUtils.GetAgents(_agents, found);
            if (_agents.Count > 0 && NPCAgentUtils.InRangeToTalkTo(Source, found))
            {
                _searches.Add(found);
            }
        }
    }
}
