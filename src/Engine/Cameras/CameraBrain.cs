namespace Bramblemane.Engine;

/// <summary>
/// Lets the camera on the same object take the place of whichever virtual camera is live, and passes smoothly from one to
/// the next. Switched off, it leaves the camera alone.
/// </summary>
public sealed class CameraBrain : Component
{
    private static readonly List<CameraBrain> Active = [];

    private VirtualCamera? _live;
    private VirtualCamera? _from;
    private CameraState _fromState;
    private CameraState _shown;
    private bool _hasShown;
    private bool _sinks;

    static CameraBrain() => RunStatics.Register(Active.Clear);

    /// <summary>The virtual camera that is seen through, or passed to, or null. It answers as soon as one is switched on.</summary>
    public VirtualCamera? Live
    {
        get
        {
            Choose();
            return _live.OrNone();
        }
    }

    public bool IsBlending
    {
        get
        {
            Choose();
            return BlendSeconds > 0;
        }
    }

    /// <summary>The length of the blend that is under way; 0 when none is.</summary>
    public float BlendSeconds { get; private set; }

    /// <summary>How much of that is over.</summary>
    public float SecondsInBlend { get; private set; }

    /// <summary>Ends a blend where it leads to.</summary>
    public void Cut() => (BlendSeconds, SecondsInBlend) = (0, 0);

    internal static void BeginRun() => StepLoop.AddSystem(StepPhase.Cameras, () =>
    {
        foreach (var brain in Active.ToArray())
        {
            Guard.Run(brain, brain.Update);
        }
    });

    protected internal override void OnEnable()
    {
        Active.Add(this);
        _hasShown = false;
        _live = null;
        Cut();
    }

    protected internal override void OnDisable() => Active.Remove(this);

    private void Choose()
    {
        if (!IsActiveAndEnabled || VirtualCamera.FindLive(Get<Camera>()?.CullingMask ?? Layers.All) is not { } chosen || chosen == _live)
        {
            return;
        }

        // A blend that is interrupted goes on from the present view, and so does the way down, whatever becomes of what was seen from above.
        _sinks = _live.OrNone() is { IsOverhead: true };
        _from = IsUnderWay || _sinks ? null : _live;
        _fromState = _shown;
        _live = chosen;
        (BlendSeconds, SecondsInBlend) = (_hasShown ? chosen.BlendSeconds : 0, 0);
    }

    private bool IsUnderWay => BlendSeconds > 0;

    private void Update()
    {
        Choose();
        if (_live.OrNone() is not { } live || Get<Camera>() is not { } camera)
        {
            return;
        }

        var jumps = !_hasShown || live.HasForgotten;
        if (jumps)
        {
            Cut();
            live.HasBeenShown();
        }

        var state = live.State;
        if (IsUnderWay)
        {
            SecondsInBlend += Clock.UnscaledDelta;
            if (SecondsInBlend > BlendSeconds - (Clock.StepSeconds / 2))
            {
                Cut();
            }
            else
            {
                var (from, share) = (_from.OrNone()?.State ?? _fromState, SecondsInBlend / BlendSeconds);
                state = live.IsOverhead ? CameraState.Rise(from, state, share)
                    : _sinks ? CameraState.Rise(state, from, 1 - share)
                    : CameraState.Between(from, state, Noise.Step(0, 1, share));
            }
        }

        // Half way between two views there may be a hill, and a camera that stands where its object is may be in one.
        state = state with { Position = Terrain.KeepAbove(state.Position, VirtualCamera.LeastOverGround) };
        _shown = state;
        _hasShown = true;
        Transform.SetPose(state.Position, state.Rotation);
        (camera.FieldOfView, camera.LookedAt, camera.Clearance) = (state.FieldOfView, state.LookedAt, state.Clearance);
        if (jumps)
        {
            camera.Cut();
        }
    }
}
