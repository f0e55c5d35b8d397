/*
 * Makes a limb of three bones reach a place by turning them, never by moving or scaling them.
 * Stretch first bends the middle joint to get the length right, then swings the whole limb towards
 * the target, then turns the tip. Each turn carries the bones below it along, so the order matters
 * and positions are read again in between. All three bone numbers must be valid, and the caller
 * announces the change, as FootPlacement does.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A leg or an arm, as the numbers of its three bones, that can be made to reach a place.</summary>
public readonly record struct Limb(int Upper, int Lower, int Tip)
{
    public static Limb Of(Skeleton skeleton, string upper, string lower, string tip) =>
        new(skeleton.IndexOf(upper), skeleton.IndexOf(lower), skeleton.IndexOf(tip));

    /// <summary>Bends it until it is as long as it has to be, and swings its tip to a place and turn in the model.</summary>
    public void Stretch(SkeletonPose pose, Vector3 target, Quaternion tipRotation)
    {
        var (upper, lower, tip) = (pose.InModel(Upper).Position, pose.InModel(Lower).Position, pose.InModel(Tip).Position);
        var (first, second) = (Vector3.Distance(upper, lower), Vector3.Distance(lower, tip));
        // Bones of 0.5 and 0.4 can span 0.11 to 0.899. A target further off leaves the limb almost
        // straight and pointing at it.
        var reach = Math.Clamp(Vector3.Distance(upper, target), MathF.Abs(first - second) + 0.01f, first + second - 0.001f);
        // Bending about this axis keeps the limb in its present plane. A straight limb has no such
        // axis and is only swung.
        var axis = Vector3.Cross(upper - lower, tip - lower);
        if (axis.LengthSquared() > 1e-8f)
        {
            // The law of cosines gives the angle at the middle joint: for bones of 0.5 and 0.4 and
            // a reach of 0.7 the cosine is -0.2, about 101.5 degrees. A positive bend opens the
            // joint.
            var wanted = MathF.Acos(Math.Clamp(((first * first) + (second * second) - (reach * reach)) / (2 * first * second), -1, 1));
            var bend = wanted - AngleBetween(upper - lower, tip - lower);
            TurnInModel(pose, Lower, Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), bend));
        }

        // The upper position read at the start still holds, since bending the lower bone does not
        // move it.
        TurnInModel(pose, Upper, Between(pose.InModel(Tip).Position - upper, target - upper));
        // Undoes the turn the tip has now, then applies the wanted one.
        TurnInModel(pose, Tip, Quaternion.Concatenate(Quaternion.Inverse(pose.InModel(Tip).Rotation), tipRotation));
    }

    private static void TurnInModel(SkeletonPose pose, int bone, Quaternion turn)
    {
        var parent = pose.Skeleton!.Parents[bone];
        var around = parent < 0 ? Quaternion.Identity : pose.InModel(parent).Rotation;
        // Bone rotations are relative to the parent, so this one is taken into the model, turned
        // there, and brought back by the parent's inverse.
        var own = Quaternion.Concatenate(Quaternion.Concatenate(pose.Bones[bone].Rotation, around), turn);
        pose.Bones[bone].Rotation = Quaternion.Normalize(Quaternion.Concatenate(own, Quaternion.Inverse(around)));
    }

    private static float AngleBetween(Vector3 from, Vector3 to) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(from), Vector3.Normalize(to)), -1, 1));

    private static Quaternion Between(Vector3 from, Vector3 to)
    {
        var axis = Vector3.Cross(from, to);
        // Directions that already agree give no usable axis to normalize.
        return axis.LengthSquared() < 1e-10f
            ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), AngleBetween(from, to));
    }
}
