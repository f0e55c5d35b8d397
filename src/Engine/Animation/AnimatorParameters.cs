/*
 * Gives each parameter of a graph a fixed index, found by name or by hash, and keeps the values of
 * an animator in an array under the same indices. The names, kinds and first values belong to the
 * outer class and do not change after construction, so many Values can share them.
 */
namespace Bramblemane.Engine;

/// <summary>The parameters of an animator graph by number, name and hash.</summary>
internal sealed class AnimatorParameters
{
    private readonly string[] _names;
    private readonly AnimatorParameter[] _parameters;
    private readonly Dictionary<int, int> _byHash = [];

    public AnimatorParameters(IReadOnlyDictionary<string, AnimatorParameter> parameters)
    {
        _names = [.. parameters.Keys];
        _parameters = [.. parameters.Values];
        for (var index = 0; index < _names.Length; index++)
        {
            // Add throws if two names have the same hash, so a hash can never lead to the wrong
            // parameter.
            _byHash.Add(HashOf(_names[index]), index);
        }
    }

    /// <summary>The same for a name in every run.</summary>
    public static int HashOf(string name)
    {
        // Computed by hand because string.GetHashCode differs from one process to the next. Upper
        // and lower case give different hashes.
        var hash = 2166136261u;
        foreach (var character in name)
        {
            hash = (hash ^ character) * 16777619;
        }

        return (int)hash;
    }

    public int IndexOf(string name) => Array.IndexOf(_names, name);

    /// <summary>
    /// The default must be -1: a plain 0 for an unknown hash would point to the first parameter.
    /// </summary>
    public int IndexOf(int hash) => _byHash.GetValueOrDefault(hash, -1);

    /// <summary>The parameter values of one animator. Number -1, an unknown name, reads 0 and ignores writes.</summary>
    public sealed class Values
    {
        private readonly AnimatorParameters _owner;
        private readonly float[] _values;

        public Values(AnimatorParameters owner)
        {
            _owner = owner;
            _values = new float[owner._parameters.Length];
            Reset();
        }

        public float Read(int parameter) => parameter < 0 ? 0 : _values[parameter];

        public void Write(int parameter, float value)
        {
            if (parameter >= 0)
            {
                _values[parameter] = value;
            }
        }

        public void UseUp(int parameter)
        {
            // Only triggers fall back to 0; a float such as "Forward" keeps its value after a
            // condition has tested it.
            if (parameter >= 0 && _owner._parameters[parameter].Kind == AnimatorParameterKind.Trigger)
            {
                _values[parameter] = 0;
            }
        }

        public void Reset()
        {
            for (var index = 0; index < _values.Length; index++)
            {
                _values[index] = _owner._parameters[index].Start;
            }
        }
    }
}
