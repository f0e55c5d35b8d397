namespace Bramblemane.Modelling;

/// <summary>
/// The bones of a kind of animal or person. Bones whose names end in "R" are written once and get a twin on the left.
/// At rest no bone is turned, so a clip's rotations are in the model's own axes.
/// </summary>
public sealed class Rig : DataAsset
{
    [Required]
    public Dictionary<string, RigBone> Bones = [];

    private readonly Dictionary<string, int> _indices = new(StringComparer.Ordinal);
    private Vector3[] _places = [];
    private float[] _sizes = [];

    public Skeleton Skeleton { get; private set; } = new([], [], []);

    public int BoneCount => Skeleton.Count;

    /// <summary>Where a bone begins in the model at rest.</summary>
    public Vector3 PlaceOf(int bone) => _places[bone];

    public bool Has(string bone) => _indices.ContainsKey(bone);

    public int IndexOf(string bone) =>
        _indices.TryGetValue(bone, out var index) ? index : throw new InvalidDataException($"{Name} has no bone \"{bone}\".");

    /// <summary>How large everything on a bone is, compared with the models made for the plain rig.</summary>
    public float SizeOf(int bone) => _sizes[bone];

    /// <summary>
    /// The same bones in other proportions. Skins made for this rig fit the new one too and take on its proportions:
    /// a foal wears the coat of a horse, and a child the jacket of a giant.
    /// </summary>
    /// <param name="lift">How much higher all of it stands.</param>
    public Rig Reshaped(IReadOnlyDictionary<string, Build> builds, float lift = 0)
    {
        var reshaped = new Rig { Bones = Bones };
        foreach (var (name, index) in _indices)
        {
            reshaped._indices.Add(name, index);
        }

        var count = BoneCount;
        reshaped._places = new Vector3[count];
        reshaped._sizes = new float[count];
        var rest = new BonePose[count];
        for (var bone = 0; bone < count; bone++)
        {
            var name = Skeleton.Names[bone];
            var build = builds.GetValueOrDefault(name) ?? (name.EndsWith('L') ? builds.GetValueOrDefault(name[..^1] + "R") : null) ?? new Build();
            var parent = Skeleton.Parents[bone];
            var parentSize = parent < 0 ? 1 : reshaped._sizes[parent];
            var offset = (_places[bone] - (parent < 0 ? Vector3.Zero : _places[parent])) * build.Away;
            offset.Y += parent < 0 ? lift : 0;
            reshaped._places[bone] = (parent < 0 ? Vector3.Zero : reshaped._places[parent]) + (offset * parentSize);
            reshaped._sizes[bone] = parentSize * build.Size;
            rest[bone] = new BonePose(offset, Quaternion.Identity, new Vector3(build.Size));
        }

        reshaped.Skeleton = new Skeleton(Skeleton.Names, Skeleton.Parents, rest);
        return reshaped;
    }

    /// <summary>The bone itself, or its twin if <paramref name="isLeft"/> and it has one.</summary>
    public int IndexOf(string bone, bool isLeft) =>
        isLeft && bone.EndsWith('R') && _indices.TryGetValue(bone[..^1] + "L", out var twin) ? twin : IndexOf(bone);

    protected override void OnLoaded()
    {
        var names = new List<string>();
        var parents = new List<int>();
        var places = new List<Vector3>();
        void Add(string name, string parent, Vector3 place)
        {
            _indices.Add(name, names.Count);
            names.Add(name);
            parents.Add(parent.Length == 0 ? -1 : IndexOf(parent));
            places.Add(place);
        }

        foreach (var (name, bone) in Bones)
        {
            Add(name, bone.Under, bone.At);
            if (name.EndsWith('R'))
            {
                var parent = bone.Under.EndsWith('R') ? bone.Under[..^1] + "L" : bone.Under;
                Add(name[..^1] + "L", parent, bone.At with { X = -bone.At.X });
            }
        }

        _places = [.. places];
        _sizes = [.. places.Select(_ => 1f)];
        var rest = new BonePose[names.Count];
        for (var bone = 0; bone < rest.Length; bone++)
        {
            rest[bone] = BonePose.Identity with
            {
                Position = places[bone] - (parents[bone] < 0 ? Vector3.Zero : places[parents[bone]]),
            };
        }

        Skeleton = new Skeleton([.. names], [.. parents], rest);
    }
}

/// <summary>A bone by the place of its joint in the model.</summary>
public sealed class RigBone
{
    public string Under = "";
    public Vector3 At;

    /// <summary>How far its own weight keeps it upright when its parent tips over: 0 follows the parent, 1 always hangs as at rest.</summary>
    public float Hangs;
}

/// <summary>How a bone of a reshaped rig differs.</summary>
public sealed class Build
{
    /// <summary>The size of the bone's flesh and of all bones below it.</summary>
    public float Size = 1;

    /// <summary>How much further from its parent it begins, each way.</summary>
    public Vector3 Away = Vector3.One;
}
