namespace Bramblemane.Game;

/// <summary>A companion that follows its owner. It goes in a straight line and has no body that anybody could bump into.</summary>
public abstract class BasePet : Component
{
    private const float LeastMove = 0.0001f;

    /// <summary>How much faster it is than an owner who outruns its own pace.</summary>
    private const float CatchingUp = 1.15f;

    /// <summary>How high a step it takes, and how deep it lies in water.</summary>
    private const float HighestStep = 1.2f;
    private const float Draught = 0.08f;

    /// <summary>It rests while its owner is no further away.</summary>
    [Authored]
    private float _outerRingRadius = 2.5f;

    [Authored]
    private bool _lookAtOwner = true;

    private Vector3 _ownerWasAt;

    public bool IsFollowingOwner { get; set; }

    public SceneObject Owner { get; private set; } = null!;

    public CompanionData CompanionData { get; private set; } = null!;

    /// <summary>What it can do now: bought and given companions learn while they walk along.</summary>
    public Skill Skill => CompanionData.Data!.Skill;

    /// <summary>How far it went in the last step.</summary>
    public float MoveDelta { get; private set; }

    public float RunSpeed => CompanionData.Data!.Breed.SpeedRunning;

    public static (Vector3 Position, Quaternion Rotation) FindPlaceBeside(SceneObject owner)
    {
        const float OnTheLeft = -1;
        NavMeshUtils.DetermineSafeSpawn(owner.Transform, out var position, out var rotation, OnTheLeft);
        return (position, rotation);
    }

    public void Initialize(SceneObject owner, CompanionData companionData)
    {
        Owner = owner;
        CompanionData = companionData;
        _ownerWasAt = owner.Transform.Position;
        IsFollowingOwner = true;
    }

    public void SetFollowActive(bool isActive) => IsFollowingOwner = isActive;

    /// <summary>For an owner who was put elsewhere: it would stay behind, or run through whoever stands between.</summary>
    public void CatchUp()
    {
        if (IsFollowingOwner)
        {
            var (position, rotation) = FindPlaceBeside(Owner);
            Transform.SetPose(position, rotation);
        }
    }

    /// <summary>One step while it follows.</summary>
    protected virtual void Follow() => FollowOwner();

    protected void FollowOwner()
    {
        var owner = Owner.Transform.Position;
        var way = owner - Transform.Position;
        var gap = way.Length() - _outerRingRadius;
        if (gap <= 0)
        {
            MoveDelta = 0;
            return;
        }

        var stride = MathF.Max(RunSpeed * Clock.Delta, Vector3.Distance(owner, _ownerWasAt) * CatchingUp);
        MoveDelta = MathF.Max(MathF.Min(stride, gap), LeastMove);
        Transform.Position = OnSurface(Transform.Position + (way.NormalizedOrZero() * MoveDelta));
        if (_lookAtOwner)
        {
            Transform.Rotation = Turn.Look(way.Flattened());
        }
    }

    /// <summary>Late, so that it sees where its owner has gone in this step.</summary>
    protected override void OnLateStep()
    {
        if (!Owner.IsAlive() || Clock.Delta == 0)
        {
            return;
        }

        if (IsFollowingOwner)
        {
            Follow();
        }

        _ownerWasAt = Owner.Transform.Position;
    }

    /// <summary>A straight line leads through humps and over hollows.</summary>
    private Vector3 OnSurface(Vector3 place)
    {
        var above = place with { Y = MathF.Max(place.Y, Owner.Transform.Position.Y) + HighestStep };
        if (!NavMeshUtils.FindGroundBeneathPoint(above, out var ground))
        {
            return place;
        }

        var water = Terrain.Current?.WaterAt(place.X, place.Z) - Draught;
        return place with { Y = MathF.Max(ground, water ?? ground) };
    }
}
