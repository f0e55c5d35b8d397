namespace Bramblemane.Modelling;

/// <summary>An arm or leg with one joint in its middle, as people have them.</summary>
public sealed class JointedLimb : Limb
{
    /// <summary>Where knee or elbow point; of the right side.</summary>
    public Vector3 Bends = Vector3.UnitZ;

    /// <summary>How far the joint turns outwards as the limb is spread: a rider's knees go around the horse, not through it.</summary>
    public float Splay;

    internal override void Reach(Figure figure, int[] bones, Vector3 tip, Vector3 target, Sample foot, Quaternion turn)
    {
        var rig = figure.Rig;
        var (upper, lower, end) = (rig.PlaceOf(bones[0]), rig.PlaceOf(bones[1]), rig.PlaceOf(bones[2]));
        var root = figure.PlaceOf(bones[0]);
        var way = target + Vector3.Transform(end - tip, turn) - root;
        var (upperLength, lowerLength) = ((lower - upper).Length(), (end - lower).Length());
        var length = Math.Clamp(way.Length(), MathF.Abs(upperLength - lowerLength) + 0.01f, upperLength + lowerLength - 0.0005f);
        way = Vector3.Normalize(way);

        var restBends = tip.X < 0 ? Bends with { X = -Bends.X } : Bends;
        var parentTurn = figure.TurnOf(rig.Skeleton.Parents[bones[0]]);
        var outwards = Vector3.Transform(Vector3.UnitX * MathF.Sign(tip.X), parentTurn);
        var spread = MathF.Max(0, Vector3.Dot(way, outwards));
        var bends = Vector3.Transform(restBends, parentTurn) + (outwards * Splay * spread * spread);

        var along = ((upperLength * upperLength) + (length * length) - (lowerLength * lowerLength)) / (2 * length);
        var aside = MathF.Sqrt(MathF.Max(0, (upperLength * upperLength) - (along * along)));
        var middle = root + (way * along) + (Vector3.Normalize(bends - (way * Vector3.Dot(bends, way))) * aside);

        // Both bones keep to one hinge, or a sharply bent limb would be wrung at the joint.
        var (restHinge, hinge) = (Vector3.Cross(end - upper, restBends), Vector3.Cross(way, bends));
        figure.TurnInModel(bones[0], FromTo(lower - upper, restHinge, middle - root, hinge));
        figure.TurnInModel(bones[1], FromTo(end - lower, restHinge, root + (way * length) - middle, hinge));
        figure.TurnInModel(bones[2], turn);
    }

    /// <summary>The turn that takes one direction to another and keeps the joint's side where it belongs.</summary>
    private static Quaternion FromTo(Vector3 from, Vector3 fromSide, Vector3 to, Vector3 toSide) =>
        Turn.Look(to, toSide) * Quaternion.Conjugate(Turn.Look(from, fromSide));
}
