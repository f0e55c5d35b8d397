using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Sets the feet of the model beside it onto the real ground: the body leans with the slope, and each leg bends as much as
/// its own foot needs. Bones are written after the animators, and only while somebody sees them.
/// </summary>
public sealed class FootPlacement : Component
{
    /// <summary>Higher steps are not ground to stand on but walls.</summary>
    private const float Reach = 0.6f;

    private const float ShortestBody = 0.2f;

    private Leg[] _legs = [];
    private SkeletonPose? _pose;
    private Skeleton? _skeleton;
    private int _ownVersion = -1;

    /// <summary>Each leg's upper bone, lower bone and foot; front legs first.</summary>
    [Authored]
    public string[][] Legs { get; set; } = [];

    /// <summary>How much the body leans with the slope, from 0, upright like people, to 1.</summary>
    [Authored]
    public float Lean { get; set; }

    /// <summary>The layers that feet stand on.</summary>
    [Authored]
    public string[] Ground { get; set; } = ["Walkable"];

    protected internal override void OnLateStep()
    {
        _pose ??= Get<SkeletonPose>();
        if (_pose?.Skeleton is not { } skeleton || _pose.Version == _ownVersion || !_pose.IsSeen)
        {
            return;
        }

        if (_skeleton != skeleton)
        {
            _skeleton = skeleton;
            _legs = [.. Legs.Select(names => new Leg(Array.ConvertAll(names, skeleton.IndexOf))).Where(leg => leg.IsWhole)];
        }

        if (_legs.Length == 0)
        {
            return;
        }

        FindGround(_pose);
        var slope = FindSlope();

        // The body goes down until no leg has to stretch.
        var height = float.MaxValue;
        foreach (var leg in _legs)
        {
            height = MathF.Min(height, leg.Height - (slope * Lean * leg.Place.Position.Z));
        }

        LeanBody(_pose, slope * Lean, height);
        var sole = Pitch(slope);
        foreach (var leg in _legs)
        {
            var place = leg.Place.Position + new Vector3(0, leg.Height, 0);
            Stretch(_pose, leg, place, Quaternion.Concatenate(leg.Place.Rotation, sole));
        }

        _pose.Changed();
        _ownVersion = _pose.Version;
    }

    private void FindGround(SkeletonPose pose)
    {
        var mask = Layers.Mask(Ground);
        foreach (var leg in _legs)
        {
            leg.Place = pose.InModel(leg.Foot);
            var under = Transform.ToWorld(leg.Place.Position with { Y = 0 });
            var above = under + new Vector3(0, Reach, 0);
            var height = Physics.CastBetween(above, under - new Vector3(0, Reach, 0), out var hit, mask) ? hit.Point.Y - under.Y : 0;

            // A foot that swings over an edge does not jump.
            leg.Height += (height - leg.Height) * 0.35f;
        }
    }

    /// <summary>How much the ground rises for each metre forward; two feet side by side know of no slope.</summary>
    private float FindSlope()
    {
        if (Lean <= 0 || _legs.Length < 2)
        {
            return 0;
        }

        var way = MiddleOf(_legs.AsSpan(0, _legs.Length / 2)) - MiddleOf(_legs.AsSpan(_legs.Length / 2));
        return way.X < ShortestBody ? 0 : way.Y / way.X;
    }

    /// <summary>How far forward some feet are on average, and how high their ground is.</summary>
    private static Vector2 MiddleOf(ReadOnlySpan<Leg> legs)
    {
        var sum = Vector2.Zero;
        foreach (var leg in legs)
        {
            sum += new Vector2(leg.Place.Position.Z, leg.Height);
        }

        return sum / legs.Length;
    }

    /// <summary>Tilts the body about its own middle, so that it stays above its feet.</summary>
    private static void LeanBody(SkeletonPose pose, float slope, float height)
    {
        for (var bone = 0; bone < pose.Bones.Length; bone++)
        {
            if (pose.Skeleton!.Parents[bone] < 0)
            {
                ref var root = ref pose.Bones[bone];
                root.Position += new Vector3(0, height + (slope * root.Position.Z), 0);
                root.Rotation = Quaternion.Concatenate(root.Rotation, Pitch(slope));
            }
        }
    }

    /// <summary>Bends a leg until it is as long as it has to be, and swings it to where the foot belongs.</summary>
    private static void Stretch(SkeletonPose pose, Leg leg, Vector3 target, Quaternion sole)
    {
        var (upper, lower, foot) = (pose.InModel(leg.Upper).Position, pose.InModel(leg.Lower).Position, pose.InModel(leg.Foot).Position);
        var (thigh, shin) = (Vector3.Distance(upper, lower), Vector3.Distance(lower, foot));
        var reach = Math.Clamp(Vector3.Distance(upper, target), MathF.Abs(thigh - shin) + 0.01f, thigh + shin - 0.001f);
        var axis = Vector3.Cross(upper - lower, foot - lower);
        if (axis.LengthSquared() > 1e-8f)
        {
            var wanted = MathF.Acos(Math.Clamp(((thigh * thigh) + (shin * shin) - (reach * reach)) / (2 * thigh * shin), -1, 1));
            var bend = wanted - AngleBetween(upper - lower, foot - lower);
            TurnInModel(pose, leg.Lower, Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), bend));
        }

        TurnInModel(pose, leg.Upper, Between(pose.InModel(leg.Foot).Position - upper, target - upper));
        TurnInModel(pose, leg.Foot, Quaternion.Concatenate(Quaternion.Inverse(pose.InModel(leg.Foot).Rotation), sole));
    }

    private static Quaternion Pitch(float slope) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan(slope));

    private static void TurnInModel(SkeletonPose pose, int bone, Quaternion turn)
    {
        var parent = pose.Skeleton!.Parents[bone];
        var around = parent < 0 ? Quaternion.Identity : pose.InModel(parent).Rotation;
        var own = Quaternion.Concatenate(Quaternion.Concatenate(pose.Bones[bone].Rotation, around), turn);
        pose.Bones[bone].Rotation = Quaternion.Normalize(Quaternion.Concatenate(own, Quaternion.Inverse(around)));
    }

    private static float AngleBetween(Vector3 from, Vector3 to) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(from), Vector3.Normalize(to)), -1, 1));

    private static Quaternion Between(Vector3 from, Vector3 to)
    {
        var axis = Vector3.Cross(from, to);
        return axis.LengthSquared() < 1e-10f
            ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), AngleBetween(from, to));
    }

    private sealed class Leg(int[] bones)
    {
        public bool IsWhole => bones.Length == 3 && Array.TrueForAll(bones, static bone => bone >= 0);

        public int Upper => bones[0];

        public int Lower => bones[1];

        public int Foot => bones[2];

        /// <summary>Where the foot is on flat ground, as its object sees it.</summary>
        public BonePose Place { get; set; }

        /// <summary>The ground under it, above the object's own height.</summary>
        public float Height { get; set; }
    }
}
