namespace Bramblemane.Modelling;

/// <summary>A leg or arm that is solved from its end: the foot is planned first, the joints follow.</summary>
public abstract class Limb
{
    /// <summary>From the trunk to the foot or hand; written for the right side.</summary>
    [Required]
    public string[] Bones = [];

    /// <summary>The point at rest that is set down: the toe of a hoof, the ball of a foot, the palm of a hand.</summary>
    public Vector3 Tip;

    /// <summary>The limb's own place in the rig, or its twin's.</summary>
    public BoundLimb Bind(Rig rig, Rig plainRig, bool isLeft)
    {
        var bones = Array.ConvertAll(Bones, bone => rig.IndexOf(bone, isLeft));
        var plainTip = isLeft ? Tip with { X = -Tip.X } : Tip;
        var tip = rig.PlaceOf(bones[^1]) + ((plainTip - plainRig.PlaceOf(bones[^1])) * rig.SizeOf(bones[^1]));

        // Whatever the proportions, what is made to stand stands on the ground.
        return new BoundLimb(this, bones, tip, Tip.Y == 0 ? tip with { Y = 0 } : tip);
    }

    /// <summary>Bends the joints so that the tip comes as near as it can to <paramref name="target"/>.</summary>
    internal abstract void Reach(Figure figure, int[] bones, Vector3 tip, Vector3 target, Sample foot, Quaternion turn);
}

/// <summary>A limb on one side of a rig: the tip at rest, and the place where it is set down when nothing moves it.</summary>
public sealed record BoundLimb(Limb Limb, int[] Bones, Vector3 Tip, Vector3 Home)
{
    /// <summary>Puts the tip down that far from where it rests, turned as asked and whatever the body does above it.</summary>
    /// <param name="hold">At less than 1 the limb stays partly where the body's own movement has put it.</param>
    public void Place(Figure figure, Sample foot, float hold)
    {
        var wanted = Vector3.Lerp(figure.Carry(Bones[^1], Tip), Home + foot.Shift, hold);
        var turn = Quaternion.Slerp(figure.TurnOf(Bones[^1]), foot.Rotation, hold);
        var target = wanted;
        for (var round = 0; round < 6; round++)
        {
            Limb.Reach(figure, Bones, Tip, target, foot, turn);

            // Joints bend in a plane; the rest of the way is found by aiming past the mark.
            target += wanted - figure.Carry(Bones[^1], Tip);
        }
    }
}
