using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Brings an object to life by an <see cref="AnimatorGraph"/>: code writes parameters, the graph decides what to play. With a
/// <see cref="SkeletonPose"/> beside it, it moves the bones of a model, else the properties of the objects below it.
/// Switched off, it freezes in place; when its object was switched off, it begins anew.
/// </summary>
[CreationOrder(-40)]
public sealed class Animator : Component, IAnimated
{
    private readonly SpeedOverGround _speed = new();
    private readonly List<(IClip Clip, float Seconds, float Weight)> _covers = [];
    private AnimatorGraph? _graph;
    private AnimatorParameters.Values? _values;
    private LayerPlayer[] _layers = [];
    private StateBehaviour[][] _behaviours = [];
    private IPoseSource? _source;
    private Skeleton? _boundSkeleton;
    private IPoseBuffer? _output;
    private IPoseBuffer? _scratch;
    private SkeletonPose? _bones;

    [Authored]
    public AnimatorGraph? Graph
    {
        get => _graph;
        set
        {
            if (_graph != value)
            {
                _graph = value;
                _values = null;
                _source = null;
            }
        }
    }

    [Authored]
    public float Speed { get; set; } = 1;

    /// <summary>Goes on while the game is paused.</summary>
    [Authored]
    public bool IsUnscaled { get; set; }

    /// <summary>Skips the bones while no camera sees the model. States, parameters and calls go on.</summary>
    [Authored]
    public bool SkipsUnseen { get; set; }

    internal AnimatorParameters.Values Values => _values!;

    /// <summary>Metres a second that the object really covers.</summary>
    internal float GroundSpeed => _speed.Value;

    internal bool WalksAbout => _speed.HasMoved;

    /// <summary>
    /// How many steps the animated object that carries this one has taken, such as a rider's horse; null unless that
    /// plays gaits.
    /// </summary>
    internal double? CarrierSteps => Transform.Parent?.SceneObject.GetInParents<Animator>()?._layers.FirstOrDefault()?.Steps;

    private bool IsReady
    {
        get
        {
            if (_graph is null || !SceneObject.IsActive)
            {
                return false;
            }

            if (_values is null)
            {
                Prepare();
            }

            return true;
        }
    }

    /// <summary>Parameters can be named by this number, which spares a look-up in every step.</summary>
    public static int Hash(string parameter) => AnimatorParameters.HashOf(parameter);

    public float GetFloat(string parameter) => Read(Hash(parameter));

    public void SetFloat(string parameter, float value) => Write(Hash(parameter), value);

    public void SetFloat(int hash, float value) => Write(hash, value);

    public int GetInt(string parameter) => (int)Read(Hash(parameter));

    public int GetInt(int hash) => (int)Read(hash);

    public void SetInt(string parameter, int value) => Write(Hash(parameter), value);

    public void SetInt(int hash, int value) => Write(hash, value);

    public bool GetBool(string parameter) => Read(Hash(parameter)) != 0;

    public bool GetBool(int hash) => Read(hash) != 0;

    public void SetBool(string parameter, bool value) => Write(Hash(parameter), value ? 1 : 0);

    public void SetBool(int hash, bool value) => Write(hash, value ? 1 : 0);

    /// <summary>Stays set until a change of state uses it up.</summary>
    public void SetTrigger(string parameter) => Write(Hash(parameter), 1);

    public void SetTrigger(int hash) => Write(hash, 1);

    /// <summary>This animator's own behaviour of that kind, wherever it sits in the graph.</summary>
    public T? GetBehaviour<T>()
        where T : StateBehaviour
    {
        if (!IsReady)
        {
            return null;
        }

        foreach (var behaviours in _behaviours)
        {
            foreach (var behaviour in behaviours)
            {
                if (behaviour is T match)
                {
                    return match;
                }
            }
        }

        return null;
    }

    /// <summary>True while a layer is in that state or machine, given by name or path; the first layer if none is named.</summary>
    public bool IsIn(string state, string? layer = null) =>
        IsReady && FindLayer(layer) is var (player, plan) && plan.Root.Find(state) is { } node && player.Node?.IsWithin(node) == true;

    /// <summary>Back to the first states and the first values; the next update enters them.</summary>
    public void Rebind()
    {
        _values?.Reset();
        foreach (var layer in _layers)
        {
            layer.Reset();
        }
    }

    /// <summary>Lets time pass and poses the body now. With 0 seconds it only takes in what was written.</summary>
    public void Update(float seconds)
    {
        if (Advance(seconds))
        {
            Pose();
        }
    }

    void IAnimated.Animate()
    {
        _speed.Measure(Transform);
        var hasChanged = Advance(IsUnscaled ? Clock.UnscaledDelta : Clock.Delta);
        var isSeen = !SkipsUnseen || _bones is null || _bones.IsSeen;
        if ((hasChanged && isSeen) || _covers.Count > 0)
        {
            Pose();
        }
    }

    /// <summary>Overrides the pose with a clip for this step; timelines do that.</summary>
    internal void Cover(IClip clip, float seconds, float weight)
    {
        if (IsActiveAndEnabled)
        {
            _covers.Add((clip, seconds, weight));
        }
    }

    internal IClip? FindClip(string name)
    {
        if (!SceneObject.IsActive)
        {
            return null;
        }

        Bind();
        return _source!.Find(name);
    }

    internal IClip?[] ClipsOf(StateNode node) => node.Gaits.Length > 0
        ? [.. node.Gaits.Select(gait => _source?.Find(gait.Clip))]
        : node.State.Clip.Length > 0 ? [_source?.Find(node.State.Clip)] : [];

    internal bool CanPlay(StateNode node) => Array.Exists(ClipsOf(node), static clip => clip is not null);

    /// <summary>Leaves a state and the machines around it, up to the one that holds the next state as well.</summary>
    internal void Leave(StateNode? node, StateNode? shared)
    {
        if (node is null)
        {
            return;
        }

        foreach (var behaviour in _behaviours[node.Number])
        {
            behaviour.OnStateExit(this);
        }

        for (var machine = node.Parent; machine != shared; machine = machine!.Parent)
        {
            foreach (var behaviour in _behaviours[machine!.Number])
            {
                behaviour.OnMachineExit(this);
            }
        }
    }

    internal void Enter(StateNode? node, StateNode? shared)
    {
        if (node is null)
        {
            return;
        }

        EnterMachines(node.Parent, shared);
        foreach (var behaviour in _behaviours[node.Number])
        {
            behaviour.OnStateEnter(this);
        }
    }

    protected internal override void OnWake()
    {
        if (IsReady)
        {
            Bind();
        }
    }

    protected internal override void OnEnable() => AnimationSystem.Add(this);

    protected internal override void OnDisable()
    {
        AnimationSystem.Remove(this);
        if (!SceneObject.IsActive)
        {
            Rebind();
        }
    }

    /// <summary>True when there is a new posture to show. Bones always get one: others may have written them since.</summary>
    private bool Advance(float seconds)
    {
        if (!IsReady)
        {
            return false;
        }

        Bind();
        var wasStill = Array.TrueForAll(_layers, static layer => layer.IsStill);
        foreach (var layer in _layers)
        {
            layer.Advance(seconds * Speed);
        }

        foreach (var layer in _layers)
        {
            layer.ChangeStates();
        }

        return _bones is not null || !wasStill || !Array.TrueForAll(_layers, static layer => layer.IsStill);
    }

    private void EnterMachines(StateNode? machine, StateNode? shared)
    {
        if (machine is null || machine == shared)
        {
            return;
        }

        EnterMachines(machine.Parent, shared);
        foreach (var behaviour in _behaviours[machine.Number])
        {
            behaviour.OnMachineEnter(this);
        }
    }

    private float Read(int hash) => IsReady ? _values!.Read(_graph!.Plan.Parameters.IndexOf(hash)) : 0;

    private void Write(int hash, float value)
    {
        if (IsReady)
        {
            _values!.Write(_graph!.Plan.Parameters.IndexOf(hash), value);
        }
    }

    private (LayerPlayer Player, LayerPlan Plan)? FindLayer(string? name)
    {
        var plans = _graph!.Plan.Layers;
        var index = name is null ? 0 : Array.FindIndex(plans, plan => plan.Root.Name == name);
        return index >= 0 && index < plans.Length ? (_layers[index], plans[index]) : null;
    }

    private void Prepare()
    {
        var plan = _graph!.Plan;
        _values = new AnimatorParameters.Values(plan.Parameters);
        _behaviours = [.. plan.Nodes.Select(node => node.State.Behaviours.Select(behaviour => behaviour.Copy()).ToArray())];
        _layers = [.. plan.Layers.Select(layer => new LayerPlayer(this, layer))];
        foreach (var behaviour in _behaviours.SelectMany(behaviours => behaviours))
        {
            behaviour.OnWake(this);
        }
    }

    /// <summary>Looks the clips up, again whenever the model was exchanged.</summary>
    private void Bind()
    {
        _bones = Get<SkeletonPose>();
        if (_source is not null && _boundSkeleton == _bones?.Skeleton)
        {
            return;
        }

        _boundSkeleton = _bones?.Skeleton;
        _source = _boundSkeleton is null ? new PropertyPoses(Transform) : new BonePoses(_bones!, _boundSkeleton, _bones!.Clips);
        _output = _source.NewBuffer();
        _scratch = _source.NewBuffer();
        foreach (var layer in _layers)
        {
            layer.Bind(_source);
        }
    }

    private void Pose()
    {
        for (var index = 0; index < _layers.Length; index++)
        {
            var layer = _layers[index];
            layer.Sample(_scratch!);
            if (index == 0)
            {
                _output!.CopyFrom(layer.Pose!);
            }
            else if (layer.Weight > 0)
            {
                _output!.Mix(layer.Pose!, layer.Weight, layer.Mask);
            }
        }

        foreach (var (clip, seconds, weight) in _covers)
        {
            _scratch!.Sample(clip, seconds);
            _output!.Mix(_scratch, weight);
        }

        _covers.Clear();
        _output!.Show();
    }
}
