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

    public Skeleton Skeleton { get; private set; } = new([], [], []);

    public int BoneCount => Skeleton.Count;

    /// <summary>Where a bone begins in the model at rest.</summary>
    public Vector3 PlaceOf(int bone) => _places[bone];

    public Vector3 PlaceOf(string bone) => _places[IndexOf(bone)];

    public int IndexOf(string bone) =>
        _indices.TryGetValue(bone, out var index) ? index : throw new InvalidDataException($"{Name} has no bone \"{bone}\".");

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
}
