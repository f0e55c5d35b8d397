namespace Bramblemane.Modelling;

/// <summary>A rig being posed for one frame.</summary>
public sealed class Figure(Rig rig)
{
    private readonly BonePose[] _pose = [.. rig.Skeleton.Rest];
    private readonly Vector3[] _places = new Vector3[rig.BoneCount];
    private readonly Quaternion[] _turns = new Quaternion[rig.BoneCount];

    public Rig Rig => rig;

    public BonePose[] Pose => _pose;

    public void Turn(int bone, Quaternion rotation) => _pose[bone].Rotation = rotation;

    /// <summary>Turns a bone so that in the model it stands as asked, whatever its parents do.</summary>
    public void TurnInModel(int bone, Quaternion rotation)
    {
        var parent = rig.Skeleton.Parents[bone];
        Turn(bone, parent < 0 ? rotation : Quaternion.Conjugate(TurnOf(parent)) * rotation);
    }

    /// <summary>Moves a bone away from where it sits on its parent, in the model's axes.</summary>
    public void Shift(int bone, Vector3 shift)
    {
        var parent = rig.Skeleton.Parents[bone];
        _pose[bone].Position = rig.Skeleton.Rest[bone].Position
            + (parent < 0 ? shift : Vector3.Transform(shift, Quaternion.Conjugate(TurnOf(parent))));
    }

    public Vector3 PlaceOf(int bone)
    {
        Follow(bone);
        return _places[bone];
    }

    public Quaternion TurnOf(int bone)
    {
        Follow(bone);
        return _turns[bone];
    }

    /// <summary>Where a point of the model at rest has gone that moves with a bone.</summary>
    public Vector3 Carry(int bone, Vector3 restPlace)
    {
        Follow(bone);
        return _places[bone] + Vector3.Transform(restPlace - rig.PlaceOf(bone), _turns[bone]);
    }

    private void Follow(int bone)
    {
        var pose = _pose[bone];
        var parent = rig.Skeleton.Parents[bone];
        if (parent < 0)
        {
            (_places[bone], _turns[bone]) = (pose.Position, pose.Rotation);
            return;
        }

        Follow(parent);
        _places[bone] = _places[parent] + Vector3.Transform(pose.Position, _turns[parent]);
        _turns[bone] = _turns[parent] * pose.Rotation;
    }
}
