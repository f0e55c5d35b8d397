namespace Bramblemane.Modelling;

/// <summary>A rig being posed for one frame, in its true proportions.</summary>
public sealed class Figure(Rig rig)
{
    private readonly Quaternion[] _own = [.. rig.Skeleton.Rest.Select(pose => pose.Rotation)];
    private readonly Vector3[] _shifts = new Vector3[rig.BoneCount];
    private readonly Vector3[] _places = new Vector3[rig.BoneCount];
    private readonly Quaternion[] _turns = new Quaternion[rig.BoneCount];

    public Rig Rig => rig;

    /// <summary>The pose as a clip keeps it: each bone relative to its parent's place, turn and size.</summary>
    public BonePose[] ToPose()
    {
        var pose = new BonePose[rig.BoneCount];
        for (var bone = 0; bone < pose.Length; bone++)
        {
            var parent = rig.Skeleton.Parents[bone];
            var rest = rig.Skeleton.Rest[bone];
            var size = parent < 0 ? 1 : rig.SizeOf(parent);
            pose[bone] = new BonePose(rest.Position + (_shifts[bone] / size), _own[bone], rest.Scale);
        }

        return pose;
    }

    public void Turn(int bone, Quaternion rotation) => _own[bone] = rotation;

    /// <summary>Turns a bone so that in the model it stands as asked, whatever its parents do.</summary>
    public void TurnInModel(int bone, Quaternion rotation)
    {
        var parent = rig.Skeleton.Parents[bone];
        Turn(bone, parent < 0 ? rotation : Quaternion.Conjugate(TurnOf(parent)) * rotation);
    }

    /// <summary>Lets a bone swing back towards upright, wherever it faces.</summary>
    public void Hang(int bone, float share)
    {
        var turn = TurnOf(bone);
        var up = Vector3.Transform(Vector3.UnitY, turn);
        var axis = Vector3.Cross(up, Vector3.UnitY);
        if (axis.Length() > 1e-4f)
        {
            var tilt = MathF.Atan2(axis.Length(), up.Y);
            TurnInModel(bone, Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), tilt * share) * turn);
        }
    }

    /// <summary>Moves a bone away from where it sits on its parent, in the model's axes.</summary>
    public void Shift(int bone, Vector3 shift)
    {
        var parent = rig.Skeleton.Parents[bone];
        _shifts[bone] = parent < 0 ? shift : Vector3.Transform(shift, Quaternion.Conjugate(TurnOf(parent)));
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

    /// <summary>Where a point has gone that rests in the model and moves with a bone.</summary>
    public Vector3 Carry(int bone, Vector3 restPlace)
    {
        Follow(bone);
        return _places[bone] + Vector3.Transform(restPlace - rig.PlaceOf(bone), _turns[bone]);
    }

    private void Follow(int bone)
    {
        var parent = rig.Skeleton.Parents[bone];
        if (parent < 0)
        {
            (_places[bone], _turns[bone]) = (rig.PlaceOf(bone) + _shifts[bone], _own[bone]);
            return;
        }

        Follow(parent);
        var offset = rig.PlaceOf(bone) - rig.PlaceOf(parent) + _shifts[bone];
        _places[bone] = _places[parent] + Vector3.Transform(offset, _turns[parent]);
        _turns[bone] = _turns[parent] * _own[bone];
    }
}
