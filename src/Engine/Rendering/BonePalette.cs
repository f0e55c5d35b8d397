using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>
/// The skinning matrices: the way of every vertex of one skeleton's models to where another skeleton, found by the names of its bones, now
/// holds it. All parts of an animal that were made for the same skeleton share one.
/// </summary>
internal sealed class BonePalette
{
    public const int MostBones = 64;

    private const int StepsKeptInMind = 30;

    private static readonly ConditionalWeakTable<SkeletonPose, List<BonePalette>> Known = [];
    private static readonly ConditionalWeakTable<Skeleton, Matrix4x4[]> ToBones = [];
    private static readonly ConditionalWeakTable<Skeleton, object> Radii = [];
    private static readonly List<BonePalette> Drawn = [];

    private readonly SkeletonPose _pose;
    private readonly Skeleton _skeleton;
    private readonly Skeleton? _host;
    private readonly int[] _hostBones;
    private readonly Vector4[] _rows;
    private Vector4[] _earlier;
    private Vector4[] _latest;
    private int _version = -1;
    private bool _isMoving;
    private long _drawnStep = long.MinValue;

    private BonePalette(SkeletonPose pose, Skeleton skeleton)
    {
        _pose = pose;
        _skeleton = skeleton;
        _host = pose.Skeleton;
        _hostBones = FindHostBones(skeleton, pose.Skeleton);
        _rows = new Vector4[Math.Min(skeleton.Count, MostBones) * 3];
        _earlier = new Vector4[_rows.Length];
        _latest = new Vector4[_rows.Length];
    }

    static BonePalette() => RunStatics.Register(Drawn.Clear);

    public static BonePalette Of(SkeletonPose pose, Skeleton skeleton)
    {
        var palettes = Known.GetOrCreateValue(pose);
        palettes.RemoveAll(palette => palette._host != pose.Skeleton);
        if (palettes.Find(palette => palette._skeleton == skeleton) is { } known)
        {
            return known;
        }

        var made = new BonePalette(pose, skeleton);
        palettes.Add(made);
        return made;
    }

    /// <summary>Half the size of the whole body, by which all that it wears agrees on one level of detail.</summary>
    public static float RadiusOf(Skeleton skeleton) => (float)Radii.GetValue(skeleton, static skeleton =>
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var toBone in ToBonesOf(skeleton))
        {
            Matrix4x4.Invert(toBone, out var bone);
            (low, high) = (Vector3.Min(low, bone.Translation), Vector3.Max(high, bone.Translation));
        }

        return Vector3.Distance(low, high) / 2;
    });

    /// <summary>Keeps in mind where bones were that have been drawn lately, so that the picture can pass from one step to the next.</summary>
    public static void RememberPoses()
    {
        for (var index = Drawn.Count - 1; index >= 0; index--)
        {
            var palette = Drawn[index];
            if (palette._drawnStep < Clock.Step - StepsKeptInMind || !palette._pose.IsAlive())
            {
                palette._version = -1;
                Drawn[index] = Drawn[^1];
                Drawn.RemoveAt(Drawn.Count - 1);
                continue;
            }

            palette.Remember();
        }
    }

    /// <summary>Three rows for each bone, as the shader wants them.</summary>
    public ReadOnlySpan<Vector4> RowsAt(float blend)
    {
        if (_version < 0)
        {
            Drawn.Add(this);
            Remember();
        }

        _drawnStep = Clock.Step;
        _pose.SeenInStep = Clock.Step;
        if (!_isMoving || blend >= 1)
        {
            return _latest;
        }

        for (var row = 0; row < _rows.Length; row++)
        {
            _rows[row] = Vector4.Lerp(_earlier[row], _latest[row], blend);
        }

        return _rows;
    }

    /// <summary>The box that the body fills in the pose of this step, relative to the posed object.</summary>
    public Bounds BoxOf(BoneBall[] balls)
    {
        var toBones = ToBonesOf(_skeleton);
        var bones = _pose.Matrices;
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var (bone, rest, radius) in balls)
        {
            var host = _hostBones[bone];
            var center = host < 0 ? rest : Vector3.Transform(Vector3.Transform(rest, toBones[bone]), bones[host]);
            var reach = new Vector3(host < 0 ? radius : radius * SizeOf(bones[host]));
            (low, high) = (Vector3.Min(low, center - reach), Vector3.Max(high, center + reach));
        }

        return new Bounds(low, high);
    }

    private static float SizeOf(in Matrix4x4 matrix) => MathF.Sqrt(MathF.Max(
        new Vector3(matrix.M11, matrix.M12, matrix.M13).LengthSquared(),
        MathF.Max(
            new Vector3(matrix.M21, matrix.M22, matrix.M23).LengthSquared(),
            new Vector3(matrix.M31, matrix.M32, matrix.M33).LengthSquared())));

    private static int[] FindHostBones(Skeleton skeleton, Skeleton? host)
    {
        var found = new int[skeleton.Count];
        for (var bone = 0; bone < found.Length; bone++)
        {
            // A bone that the host lacks is carried by its nearest parent that it has.
            found[bone] = -1;
            for (var wanted = bone; wanted >= 0 && found[bone] < 0; wanted = skeleton.Parents[wanted])
            {
                found[bone] = host?.IndexOf(skeleton.Names[wanted]) ?? -1;
            }
        }

        return found;
    }

    private static Matrix4x4[] ToBonesOf(Skeleton skeleton) => ToBones.GetValue(skeleton, static skeleton =>
    {
        var rest = new Matrix4x4[skeleton.Count];
        for (var bone = 0; bone < rest.Length; bone++)
        {
            var local = skeleton.Rest[bone].ToMatrix();
            rest[bone] = skeleton.Parents[bone] < 0 ? local : local * rest[skeleton.Parents[bone]];
        }

        return Array.ConvertAll(rest, matrix => Matrix4x4.Invert(matrix, out var inverse) ? inverse : Matrix4x4.Identity);
    });

    private void Remember()
    {
        if (_version == _pose.Version)
        {
            _isMoving = false;
            return;
        }

        _isMoving = _version >= 0;
        _version = _pose.Version;
        (_earlier, _latest) = (_latest, _earlier);
        var toBones = ToBonesOf(_skeleton);
        var bones = _pose.Matrices;
        for (var bone = 0; bone < _latest.Length / 3; bone++)
        {
            var way = _hostBones[bone] < 0 ? Matrix4x4.Identity : toBones[bone] * bones[_hostBones[bone]];
            _latest[bone * 3] = new Vector4(way.M11, way.M21, way.M31, way.M41);
            _latest[(bone * 3) + 1] = new Vector4(way.M12, way.M22, way.M32, way.M42);
            _latest[(bone * 3) + 2] = new Vector4(way.M13, way.M23, way.M33, way.M43);
        }
    }
}
