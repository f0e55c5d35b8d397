namespace Bramblemane.Engine;

/// <summary>
/// A part of a scene object that gives it behaviour. Override only the hooks you need: a component
/// costs nothing in the phases whose hook it leaves alone.
/// </summary>
public abstract class Component : Living
{
    private SceneObject? _sceneObject;
    private bool _enabled = true;
    private List<IDisposable>? _ownedWhileEnabled;

    internal ComponentStage Stage { get; set; }

    internal bool HasStarted { get; set; }

    internal HookSlots Slots = new();

    internal override bool IsEnding
    {
        get => base.IsEnding || SceneObject.IsEnding;
        set => base.IsEnding = value;
    }

    public SceneObject SceneObject =>
        _sceneObject ?? throw new InvalidOperationException($"{GetType().Name} is not on an object yet.");

    public Transform Transform => SceneObject.Transform;

    /// <summary>Switching runs <see cref="OnEnable"/> or <see cref="OnDisable"/> before it returns.</summary>
    [Authored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
            {
                return;
            }

            _enabled = value;
            Lifecycle.Refresh(this);
        }
    }

    public bool IsActiveAndEnabled => _enabled && _sceneObject is { IsActive: true } && !IsDestroyed;

    /// <summary>Runs once, inside the call that creates the object, when its whole hierarchy stands.</summary>
    protected internal virtual void OnWake()
    {
    }

    protected internal virtual void OnEnable()
    {
    }

    /// <summary>Runs once, before the first step in which the component is enabled.</summary>
    protected internal virtual void OnStart()
    {
    }

    /// <summary>Runs in every step of the loop, also while game time stands still.</summary>
    protected internal virtual void OnStep()
    {
    }

    /// <summary>Runs after all steps, coroutines, movers and animators of this step.</summary>
    protected internal virtual void OnLateStep()
    {
    }

    /// <summary>Runs before physics, and only while game time passes.</summary>
    protected internal virtual void OnFixedStep()
    {
    }

    protected internal virtual void OnDisable()
    {
    }

    /// <summary>Runs once, after <see cref="OnDisable"/>, and only if the component ever woke.</summary>
    protected internal virtual void OnDestroy()
    {
    }

    /// <summary>
    /// Runs <paramref name="steps"/> up to its first wait and goes on in later steps, until it ends, is stopped,
    /// or this object is deactivated or destroyed. Its cleanup runs in every case.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait?> steps) => Routines.Start(this, steps);

    public void StopRoutines() => Routines.StopAllOf(this);

    /// <summary>Ends <paramref name="belonging"/> when this is next disabled, or at once if it is not enabled now.</summary>
    public void OwnWhileEnabled(IDisposable belonging)
    {
        if (Stage == ComponentStage.Enabled)
        {
            (_ownedWhileEnabled ??= []).Add(belonging);
        }
        else
        {
            belonging.Dispose();
        }
    }

    public void Destroy() => Lifecycle.Doom(this);

    public T? Get<T>()
        where T : class => SceneObject.Get<T>();

    public T Require<T>()
        where T : class => SceneObject.Require<T>();

    public override string ToString() =>
        _sceneObject is null ? GetType().Name : $"{GetType().Name} on {_sceneObject.Path}";

    internal void PlaceOn(SceneObject sceneObject) => _sceneObject = sceneObject;

    internal void ReleaseOwnedWhileEnabled()
    {
        var owned = _ownedWhileEnabled;
        _ownedWhileEnabled = null;
        owned?.ForEach(belonging => Guard.Run(this, belonging.Dispose));
    }
}

internal enum ComponentStage
{
    /// <summary>Built, but none of its hooks has run.</summary>
    Dormant,
    Woken,
    Enabled,
    Disabled,
}
