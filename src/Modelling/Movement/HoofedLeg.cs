namespace Bramblemane.Modelling;

/// <summary>
/// A leg of a hoofed animal. Of a hind leg, knee and hock always bend by the same angle, as tendons make them; of a front
/// leg, the shoulder blade swings with the foot and glides up and down, so that a loaded leg stays straight.
/// </summary>
public sealed class HoofedLeg : Limb
{
    public bool IsFront;

    internal override void Reach(Figure figure, int[] bones, Vector3 tip, Vector3 target, Sample foot, Quaternion turn)
    {
        var rig = figure.Rig;
        var pitch = foot.Pitch * Turn.ToRadians;
        var joints = Array.ConvertAll(bones, bone => Side(rig.PlaceOf(bone)));
        var (root, upper, middle, fetlock) = (joints[0], joints[1], joints[2], joints[3]);

        // The fetlock stands behind and above the toe and swings around it when the hoof tips over.
        var ankle = Side(target) + Rotate(fetlock - Side(tip), pitch);
        var outward = MathF.Atan2(
            target.X - tip.X, figure.PlaceOf(bones[0]).Y - target.Y);
        var lean = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, outward);
        if (IsFront)
        {
            Swing(figure, bones, foot, ankle, fetlock, upper, lean);
        }

        var parent = IsFront ? bones[0] : rig.Skeleton.Parents[bones[0]];
        var parentTurn = figure.TurnOf(parent);
        var inParent = Vector3.Transform(
            new Vector3(0, ankle.Y, ankle.X) - (figure.PlaceOf(parent) with { X = 0 }), Quaternion.Conjugate(parentTurn));
        var goal = Side(inParent) + Side(rig.PlaceOf(parent));
        var pivot = IsFront ? upper : root;
        var bend = FindBend(pivot, upper, middle, fetlock, (goal - pivot).Length());
        var bent = Bent(bend, upper, middle, fetlock) - pivot;
        var way = goal - pivot;
        var swing = MathF.Atan2((bent.X * way.Y) - (bent.Y * way.X), Vector2.Dot(bent, way));
        if (IsFront)
        {
            figure.Turn(bones[1], Pitch(swing));
            figure.Turn(bones[2], Pitch(-bend));
        }
        else
        {
            figure.Turn(bones[0], lean * Pitch(swing));
            figure.Turn(bones[1], Pitch(-bend));
            figure.Turn(bones[2], Pitch(bend));
        }

        figure.TurnInModel(bones[3], turn);
    }

    private static void Swing(Figure figure, int[] bones, Sample foot, Vector2 ankle, Vector2 fetlock, Vector2 elbow, Quaternion lean)
    {
        figure.Shift(bones[0], Vector3.Zero);
        figure.Turn(bones[0], lean * Pitch(Math.Clamp((foot.Shift.Z * 0.42f) + (foot.Shift.Y * 0.25f), -0.35f, 0.4f)));
        var place = Side(figure.PlaceOf(bones[1]));
        var straight = (fetlock - elbow).Length() - 0.002f;
        var forward = ankle.X - place.X;
        var missing = MathF.Abs(forward) < straight
            ? MathF.Sqrt((straight * straight) - (forward * forward)) - (place.Y - ankle.Y)
            : 0;
        var load = 1 - Soft.Step(0, 0.06f, foot.Shift.Y);
        figure.Shift(bones[0], new Vector3(0, Math.Clamp(missing, -0.12f, 0.07f) * load, 0));
    }

    private float FindBend(Vector2 pivot, Vector2 upper, Vector2 middle, Vector2 fetlock, float length)
    {
        var (least, most) = IsFront ? (0f, 2.3f) : (-0.42f, 1.7f);
        for (var step = 0; step < 20; step++)
        {
            var half = (least + most) / 2;
            if ((Bent(half, upper, middle, fetlock) - pivot).Length() > length)
            {
                least = half;
            }
            else
            {
                most = half;
            }
        }

        return (least + most) / 2;
    }

    /// <summary>Where the fetlock goes when the joints above it bend.</summary>
    private Vector2 Bent(float bend, Vector2 upper, Vector2 middle, Vector2 fetlock)
    {
        if (IsFront)
        {
            return middle + Rotate(fetlock - middle, -bend);
        }

        var hock = upper + Rotate(middle - upper, -bend);
        return hock + (fetlock - middle);
    }

    /// <summary>The model seen from its right side: forward and up.</summary>
    private static Vector2 Side(Vector3 point) => new(point.Z, point.Y);

    private static Vector2 Rotate(Vector2 offset, float angle)
    {
        var (sine, cosine) = MathF.SinCos(angle);
        return new Vector2((offset.X * cosine) - (offset.Y * sine), (offset.X * sine) + (offset.Y * cosine));
    }

    private static Quaternion Pitch(float up) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -up);
}
