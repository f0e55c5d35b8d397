using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Sets the feet of the model beside it onto the real ground: the body leans with the slope, and each leg bends as much as
/// its own foot needs. Bones are written after the animators, and only while somebody sees them.
/// </summary>
public sealed class FootPlacement : Component
{
    /// <summary>Ground that is higher than this is a wall and not a place for a foot.</summary>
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
            leg.Limb.Stretch(_pose, place, Quaternion.Concatenate(leg.Place.Rotation, sole));
        }

        _pose.Changed();
        _ownVersion = _pose.Version;
    }

    private void FindGround(SkeletonPose pose)
    {
        var mask = Layers.Mask(Ground);
        foreach (var leg in _legs)
        {
            leg.Place = pose.InModel(leg.Limb.Tip);
            var under = Transform.ToWorld(leg.Place.Position with { Y = 0 });
            var above = under + new Vector3(0, Reach, 0);
            var height = Physics.CastBetween(above, under - new Vector3(0, Reach, 0), out var hit, mask) ? hit.Point.Y - under.Y : 0;

            // A foot that swings over an edge does not jump.
            leg.Height += (height - leg.Height) * 0.35f;
        }
    }

    /// <summary>How much the ground rises for each metre forward; 0 when all feet are side by side.</summary>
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

    private static Quaternion Pitch(float slope) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan(slope));

    private sealed class Leg(int[] bones)
    {
        public bool IsWhole => bones.Length == 3 && Array.TrueForAll(bones, static bone => bone >= 0);

        public Limb Limb => new(bones[0], bones[1], bones[2]);

        /// <summary>Where the foot is on flat ground, as its object sees it.</summary>
        public BonePose Place { get; set; }

        /// <summary>The ground under it, above the object's own height.</summary>
        public float Height { get; set; }
    }
}
