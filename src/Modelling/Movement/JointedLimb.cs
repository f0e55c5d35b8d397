namespace Bramblemane.Modelling;

/// <summary>An arm or leg with one joint in its middle, as people have them.</summary>
public sealed class JointedLimb : Limb
{
    /// <summary>Where knee or elbow point; of the right side.</summary>
    public Vector3 Bends = Vector3.UnitZ;

    internal override void Reach(Figure figure, int[] bones, Vector3 tip, Vector3 target, Sample foot, Quaternion turn)
    {
        var rig = figure.Rig;
        var (upper, lower, end) = (rig.PlaceOf(bones[0]), rig.PlaceOf(bones[1]), rig.PlaceOf(bones[2]));
        var bends = tip.X < 0 ? Bends with { X = -Bends.X } : Bends;
        var parent = rig.Skeleton.Parents[bones[0]];
        bends = Vector3.Transform(bends, figure.TurnOf(parent));

        var root = figure.PlaceOf(bones[0]);
        var way = target + Vector3.Transform(end - tip, turn) - root;
        var (upperLength, lowerLength) = ((lower - upper).Length(), (end - lower).Length());
        var length = Math.Clamp(way.Length(), MathF.Abs(upperLength - lowerLength) + 0.01f, upperLength + lowerLength - 0.0005f);
        way = Vector3.Normalize(way);
        var along = ((upperLength * upperLength) + (length * length) - (lowerLength * lowerLength)) / (2 * length);
        var aside = MathF.Sqrt(MathF.Max(0, (upperLength * upperLength) - (along * along)));
        var middle = root + (way * along) + (Vector3.Normalize(bends - (way * Vector3.Dot(bends, way))) * aside);

        var restBends = tip.X < 0 ? Bends with { X = -Bends.X } : Bends;
        figure.TurnInModel(bones[0], FromTo(lower - upper, restBends, middle - root, bends));
        figure.TurnInModel(bones[1], FromTo(end - lower, restBends, root + (way * length) - middle, bends));
        figure.TurnInModel(bones[2], turn);
    }

    /// <summary>The turn that takes one direction to another and keeps the joint's side where it belongs.</summary>
    private static Quaternion FromTo(Vector3 from, Vector3 fromSide, Vector3 to, Vector3 toSide) =>
        Turn.Look(to, toSide) * Quaternion.Conjugate(Turn.Look(from, fromSide));
}
