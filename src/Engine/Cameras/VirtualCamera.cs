using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Settings of a view that a real camera takes while this one is live: the newest enabled one of the highest priority. It
/// stands where its object is, or follows something and keeps it in view.
/// </summary>
public sealed class VirtualCamera : Component
{
    internal const float LeastOverGround = 0.25f;
    private const float ClearOfGround = 0.7f;

    /// <summary>About how many seconds it takes to come to rest, and to turn along again.</summary>
    private const float RestDelay = 0.5f;

    private static readonly List<VirtualCamera> Active = [];

    private readonly CameraOcclusion _sight = new();
    private CameraState _state;
    private Vector3 _place;
    private Vector3 _followed;
    private Vector3 _lookedAt;
    private float _turning;
    private float _distance;
    private long _updatedStep = -1;

    static VirtualCamera() => RunStatics.Register(Active.Clear);

    [Authored]
    public int Priority { get; set; } = 10;

    [Authored]
    public float FieldOfView { get; set; } = 50;

    /// <summary>See <see cref="Camera.Clearance"/>.</summary>
    [Authored]
    public float Clearance { get; set; }

    /// <summary>What it keeps its distance to; may be the object of a <see cref="TargetGroup"/>.</summary>
    [Authored]
    public Transform? Follow { get; set; }

    /// <summary>What it turns to; without one it keeps its object's rotation.</summary>
    [Authored]
    public Transform? LookAt { get; set; }

    /// <summary>Its place as seen from what it follows.</summary>
    [Authored]
    public Vector3 Offset { get; set; } = new(0, 2.2f, -6);

    /// <summary>Added to the place it looks at, by the camera's heading: people are looked in the face, not at the feet.</summary>
    [Authored]
    public Vector3 LookOffset { get; set; } = new(0, 1.2f, 0);

    /// <summary>Stays behind what it follows when that turns, instead of keeping its own heading.</summary>
    [Authored]
    public bool TurnsAlong { get; set; }

    /// <summary>Holds its heading for now, although it turns along. It begins and ends softly.</summary>
    public bool IsResting { get; set; }

    /// <summary>The direction it looks in, in degrees clockwise seen from above. While it rests it keeps what it is given.</summary>
    public float Heading { get; set; }

    /// <summary>Degrees from straight behind to where it stays, clockwise seen from above.</summary>
    public float Aside { get; set; }

    /// <summary>Takes its place by what it follows once, when it is switched on, and from then on only turns.</summary>
    [Authored]
    public bool StaysPut { get; set; }

    /// <summary>About how many seconds it takes to catch up with a move, and with a turn.</summary>
    [Authored]
    public float MoveDelay { get; set; } = 0.25f;

    [Authored]
    public float TurnDelay { get; set; } = 0.9f;

    /// <summary>How much further back it goes for each metre that a followed group reaches beyond the first.</summary>
    [Authored]
    public float BackForRadius { get; set; } = 1.4f;

    /// <summary>Names of layers whose things must not hide what it follows: it ducks, comes nearer or goes round then.</summary>
    [Authored]
    public string[] StopsAt { get; set; } = [];

    /// <summary>Looks straight down from high above: the view rises to it and sinks from it, see <see cref="CameraState.Rise"/>.</summary>
    [Authored]
    public bool IsOverhead { get; set; }

    /// <summary>How long the view takes to come here from another virtual camera; 0 cuts.</summary>
    [Authored]
    public float BlendSeconds { get; set; } = 2;

    public CameraState State
    {
        get
        {
            Update();
            return _state;
        }
    }

    public CameraNoise? Noise => Get<CameraNoise>();

    internal bool HasForgotten { get; private set; }

    /// <summary>The one that a camera with this mask looks through, or null.</summary>
    internal static VirtualCamera? FindLive(int cullingMask)
    {
        VirtualCamera? live = null;
        foreach (var candidate in Active)
        {
            if (Layers.Contains(cullingMask, candidate.SceneObject.Layer) && (live is null || candidate.Priority >= live.Priority))
            {
                live = candidate;
            }
        }

        return live;
    }

    /// <summary>It appears at its new place at once, as after a jump to another part of the area.</summary>
    public void ForgetPrevious()
    {
        HasForgotten = true;
        _updatedStep = -1;
    }

    internal void HasBeenShown() => HasForgotten = false;

    protected internal override void OnEnable()
    {
        Active.Add(this);
        _updatedStep = -1;
    }

    protected internal override void OnDisable() => Active.Remove(this);

    private static float Approach(float delay) => delay <= 0 ? 1 : 1 - MathF.Exp(-Clock.UnscaledDelta * 2.5f / delay);

    private void Update()
    {
        if (_updatedStep == Clock.Step || IsDestroyed)
        {
            return;
        }

        var isFirst = _updatedStep < 0;
        _updatedStep = Clock.Step;
        var position = Transform.Position;
        if (Follow is { } follow && follow.SceneObject.IsAlive())
        {
            position = StaysPut && !isFirst ? _place : _place = Terrain.KeepAbove(FollowTo(follow, isFirst), LeastOverGround);
            Transform.Position = position;
        }

        if (LookAt is { } target && target.SceneObject.IsAlive())
        {
            target.SceneObject.Get<TargetGroup>()?.Gather();
            var wanted = target.Position + Vector3.Transform(LookOffset, Turn.Yaw(Heading));
            _lookedAt = isFirst ? wanted : Vector3.Lerp(_lookedAt, wanted, Approach(MoveDelay));
            Transform.Rotation = Turn.Look(_lookedAt - position);
        }

        _state = new CameraState(position, Transform.Rotation, FieldOfView, LookAt is null ? position : _lookedAt, Clearance);
        if (Noise is { IsActiveAndEnabled: true } noise)
        {
            _state = noise.Shake(_state);
        }
    }

    private Vector3 FollowTo(Transform follow, bool isFirst)
    {
        var group = follow.SceneObject.Get<TargetGroup>();
        group?.Gather();
        var heading = TurnsAlong ? Turn.YawOf(follow.Forward) + Aside : Heading;
        var back = 1 + (MathF.Max(0, (group?.Radius ?? 1) - 1) * BackForRadius / MathF.Max(1, Offset.Length()));
        if (isFirst)
        {
            _followed = follow.Position;
            Heading = TurnsAlong ? heading : Turn.YawOf(Transform.Forward);
            _turning = 0;
            _distance = back;
        }
        else
        {
            _followed = Vector3.Lerp(_followed, follow.Position, Approach(MoveDelay));

            // When the target walks towards the camera, the camera keeps its heading instead of swinging round behind it.
            _turning = float.Lerp(_turning, IsResting ? 0 : 1, Approach(RestDelay));
            Heading += MathF.Sin(Turn.Difference(Heading, heading) * Turn.ToRadians) * Turn.ToDegrees * Approach(TurnDelay) * _turning;
            _distance += (back - _distance) * Approach(TurnDelay);
        }

        var place = _followed + Vector3.Transform(Offset * _distance, Turn.Yaw(Heading));

        // Lifted only afterwards, it would leave a cave through the roof.
        place = Terrain.KeepAbove(place, ClearOfGround);
        return StopsAt.Length == 0 ? place : _sight.From(
            _followed, _followed + new Vector3(0, LookOffset.Y, 0), place, Layers.Mask(StopsAt), seesThroughTrees: Clearance > 0, atOnce: isFirst);
    }
}
