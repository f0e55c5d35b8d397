using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The bones of one model as they stand in this step. Animators write them; the renderer, and whatever hangs on a bone,
/// read them.
/// </summary>
[CreationOrder(-50)]
public sealed class SkeletonPose : Component
{
    private const int StepsBetweenPictures = 6;

    private readonly List<(int Bone, Transform Point)> _points = [];
    private BonePose[] _bones = [];
    private Matrix4x4[] _inModel = [];
    private string _model = "";
    private bool _isStale;

    /// <summary>
    /// The model whose bones these are, by name; empty when code hands over the skeleton with <see cref="Use"/>.
    /// </summary>
    [Authored]
    [ModelName]
    public string Model
    {
        get => _model;
        set
        {
            _model = value;
            if (Stage != ComponentStage.Dormant)
            {
                LoadModel();
            }
        }
    }

    /// <summary>Bones that get a point of their own as soon as the skeleton is known, for others to find by name.</summary>
    [Authored]
    public string[] Points { get; set; } = [];

    public Skeleton? Skeleton { get; private set; }

    /// <summary>The movements that were made for this skeleton.</summary>
    public IReadOnlyList<ClipData> Clips { get; private set; } = [];

    /// <summary>Place, turn and size of every bone relative to its parent; call <see cref="Changed"/> after writing.</summary>
    public Span<BonePose> Bones => _bones;

    /// <summary>Goes up with every change.</summary>
    public int Version { get; private set; }

    /// <summary>The last step in which a camera drew the model; renderers write it.</summary>
    public long SeenInStep { get; set; } = long.MinValue;

    /// <summary>Whether a camera draws the model now. Several steps may pass between two pictures.</summary>
    public bool IsSeen => SeenInStep >= Clock.Step - StepsBetweenPictures;

    /// <summary>Every bone relative to the object that carries this component.</summary>
    public ReadOnlySpan<Matrix4x4> Matrices
    {
        get
        {
            if (_isStale)
            {
                _isStale = false;
                UpdateMatrices();
            }

            return _inModel;
        }
    }

    /// <summary>Takes the bones of a model, all at rest.</summary>
    public void Use(Skeleton skeleton, IReadOnlyList<ClipData>? clips = null)
    {
        Skeleton = skeleton;
        Clips = clips ?? [];
        _bones = [.. skeleton.Rest];
        _inModel = new Matrix4x4[skeleton.Count];
        _points.RemoveAll(entry => !entry.Point.SceneObject.IsAlive() || skeleton.IndexOf(entry.Point.SceneObject.Name) < 0);
        for (var index = 0; index < _points.Count; index++)
        {
            _points[index] = _points[index] with { Bone = skeleton.IndexOf(_points[index].Point.SceneObject.Name) };
        }

        foreach (var bone in Points)
        {
            PointOf(bone);
        }

        Changed();
    }

    /// <summary>
    /// An object that follows a bone, made when first asked for; hang things under it. Null when the model has no such bone.
    /// </summary>
    public Transform? PointOf(string boneName)
    {
        if (Skeleton?.IndexOf(boneName) is not (>= 0 and var bone))
        {
            return null;
        }

        foreach (var entry in _points)
        {
            if (entry.Bone == bone && entry.Point.SceneObject.IsAlive())
            {
                return entry.Point;
            }
        }

        var point = Transform.Find(boneName) ?? SceneObject.Create(boneName, Transform).Transform;
        _points.Add((bone, point));
        Place(bone, point);
        return point;
    }

    /// <summary>Says that bones were written: points follow now, matrices are worked out when they are next read.</summary>
    public void Changed()
    {
        Version++;
        _isStale = true;
        foreach (var (bone, point) in _points)
        {
            if (point.SceneObject.IsAlive())
            {
                Place(bone, point);
            }
        }
    }

    /// <summary>Where a bone is and how it is turned and sized, relative to the object.</summary>
    public BonePose InModel(int bone)
    {
        var pose = _bones[bone];
        for (var parent = Skeleton!.Parents[bone]; parent >= 0; parent = Skeleton.Parents[parent])
        {
            pose = _bones[parent].Carry(pose);
        }

        return pose;
    }

    protected internal override void OnWake() => LoadModel();

    private void LoadModel()
    {
        if (_model.Length > 0 && Models.Find(_model) is { Skeleton: { } skeleton } file)
        {
            Use(skeleton, file.Clips);
        }
    }

    private void Place(int bone, Transform point)
    {
        var pose = InModel(bone);
        point.LocalPosition = pose.Position;
        point.LocalRotation = pose.Rotation;
        point.LocalScale = pose.Scale;
    }

    private void UpdateMatrices()
    {
        var parents = Skeleton!.Parents;
        for (var bone = 0; bone < _inModel.Length; bone++)
        {
            var local = _bones[bone].ToMatrix();
            _inModel[bone] = parents[bone] < 0 ? local : local * _inModel[parents[bone]];
        }
    }
}
