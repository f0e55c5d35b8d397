namespace Bramblemane.Game;

/// <summary>A name under which the caller of a graph can hand it a value.</summary>
public sealed class FlowOverrideId : DataAsset;

/// <summary>
/// The values that the place running a graph hands to it. Everyone who runs with a table shares it, so a value that a
/// graph sets is seen by later runs too, until it is restored.
/// </summary>
public sealed class FlowOverrides
{
    private static readonly HashSet<Action> Changed = [];

    public IDValueCollection<SceneObject?> SceneObjects = [];

    public IDValueCollection<DataAsset?> Assets = [];

    public IDValueCollection<float> Floats = [];

    public IDValueCollection<int> Ints = [];

    public IDValueCollection<bool> Bools = [];

    static FlowOverrides() => RunStatics.Register(RestoreAll);

    /// <summary>Puts back what content said in this table.</summary>
    public void Restore()
    {
        SceneObjects.Restore();
        Assets.Restore();
        Floats.Restore();
        Ints.Restore();
        Bools.Restore();
    }

    /// <summary>The next run in this process begins with what content said.</summary>
    private static void RestoreAll()
    {
        foreach (var restore in Changed.ToArray())
        {
            restore();
        }
    }

    /// <summary>Values by the asset that names them.</summary>
    public sealed class IDValueCollection<T> : Dictionary<FlowOverrideId, T>
    {
        private readonly Dictionary<FlowOverrideId, T> _authored = [];

        public bool HasOverride(FlowOverrideId id) => ContainsKey(id);

        /// <summary>The default of <typeparamref name="T"/> when the id is missing.</summary>
        public T? GetOverride(FlowOverrideId id) => TryGetValue(id, out var value) ? value : default;

        /// <summary>Changes a value that the table already has; answers false for one that it lacks.</summary>
        public bool SetOverride(FlowOverrideId id, T value)
        {
            if (!TryGetValue(id, out var former))
            {
                return false;
            }

            _authored.TryAdd(id, former);
            Changed.Add(Restore);
            this[id] = value;
            return true;
        }

        public void Restore()
        {
            foreach (var (id, value) in _authored)
            {
                this[id] = value;
            }

            _authored.Clear();
            Changed.Remove(Restore);
        }
    }
}
