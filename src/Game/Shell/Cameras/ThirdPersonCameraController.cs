namespace Bramblemane.Game;

/// <summary>
/// Follows the player through the world, takes an animal that is being befriended into view and stands still for far jumps.
/// </summary>
public sealed class ThirdPersonCameraController : CameraController
{
    [Authored]
    private TargetGroup? _targetGroup;

    /// <summary>How many seconds a target takes to come fully into view, or to leave it.</summary>
    [Authored]
    private float _tweenTime = 3;

    /// <summary>How much room the player takes on horseback; on foot it is 1.</summary>
    [Authored]
    private float _ridingRadius = 2.3f;

    /// <summary>Switched on for far jumps.</summary>
    [Authored]
    private VirtualCamera? _fixedThirdPersonCamera;

    /// <summary>Targets on their way into the view or out of it, by the weight they go to.</summary>
    private readonly Dictionary<Transform, float> _fading = [];

    public override IReadOnlyList<Transform> Targets => [.. _targetGroup!.Members.Select(member => member.Target!)];

    /// <summary>A target that is on its way out turns round.</summary>
    public override void AddTarget(Transform target, float radius)
    {
        if (_targetGroup!.IndexOf(target) < 0)
        {
            _targetGroup.Add(target, 0, radius);
            _fading[target] = 1;
        }
        else if (_fading.ContainsKey(target))
        {
            _fading[target] = 1;
        }
    }

    public override void RemoveTarget(Transform target)
    {
        if (_targetGroup!.IndexOf(target) >= 0)
        {
            _fading[target] = 0;
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<SkillChallenges.FarJumpEvent>(OnFarJump);
        this.ListenWhileEnabled<Animal.ToggleBefriending>(OnToggleBefriending);
        this.ListenWhileEnabled<Player.ChangedMountEvent>(OnChangedMount);
    }

    protected override void OnStep()
    {
        foreach (var (target, wanted) in _fading.ToArray())
        {
            var index = _targetGroup!.IndexOf(target);
            if (index < 0 || !target.SceneObject.IsAlive())
            {
                _fading.Remove(target);
                _targetGroup.Remove(target);
                continue;
            }

            var member = _targetGroup.Members[index];
            var step = Clock.Delta / _tweenTime;
            member.Weight = Math.Clamp(member.Weight + (wanted > 0 ? step : -step), 0, 1);
            if (member.Weight == wanted)
            {
                _fading.Remove(target);
                if (wanted == 0)
                {
                    _targetGroup.Remove(target);
                }
            }
        }
    }

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        if (toggled.Befriending)
        {
            AddTarget(toggled.Animal.Transform, toggled.Animal.Wild?.CameraRadius ?? 1);
        }
        else
        {
            RemoveTarget(toggled.Animal.Transform);
        }
    }

    /// <summary>The player is the first of the group.</summary>
    private void OnChangedMount(Player.ChangedMountEvent changed) =>
        _targetGroup!.Members[0].Radius = changed.Type == Player.ChangedMountEvent.ChangedType.Mounted ? _ridingRadius : 1;

    private void OnFarJump(SkillChallenges.FarJumpEvent jump)
    {
        if (_fixedThirdPersonCamera is { } camera && jump.State != SkillChallenges.FarJumpEvent.JumpState.Jumped)
        {
            camera.SceneObject.ActiveSelf = jump.State == SkillChallenges.FarJumpEvent.JumpState.Preparing;
        }
    }
}
