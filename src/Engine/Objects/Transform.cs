using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Place, turn and size of a scene object, and its place among its siblings.
/// Axes are left-handed: x right, y up, z forward; a positive yaw turns clockwise seen from above.
/// </summary>
public class Transform
{
    private readonly List<Transform> _children = [];
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    private bool _stale;

    internal Transform(SceneObject sceneObject) => SceneObject = sceneObject;

    public SceneObject SceneObject { get; }

    public Transform? Parent { get; private set; }

    /// <summary>In sibling order. What was destroyed in this step still counts until the step ends.</summary>
    public IReadOnlyList<Transform> Children => _children;

    /// <summary>Raised by the first change after the world placement was last read; read it again to hear of the next.</summary>
    internal event Action? Moved;

    /// <summary>Goes up with every change of the world placement, so that followers can tell cheaply.</summary>
    public int Version { get; private set; }

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            _localPosition = value;
            Touch();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value;
            Touch();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            _localScale = value;
            Touch();
        }
    }

    public Matrix4x4 World
    {
        get
        {
            Update();
            return _world;
        }
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Update();
            return _worldRotation;
        }

        set => LocalRotation = Parent is null ? value : Quaternion.Concatenate(value, Quaternion.Inverse(Parent.Rotation));
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.OnChildrenChanged();
        }
    }

    private List<Transform> Siblings => Parent?._children ?? SceneObject.Scene.RootList;

    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, World);

    public Vector3 ToLocal(Vector3 worldPoint)
    {
        var world = World;
        if (_localScale.Z == 0 || world.GetDeterminant() == 0)
        {
            // Flat things, such as parts of the canvas, may have no depth and still have places.
            (world.M31, world.M32, world.M33) = (0, 0, 1);
        }

        return Matrix4x4.Invert(world, out var inverse) ? Vector3.Transform(worldPoint, inverse) : Vector3.Zero;
    }

    public Vector3 DirectionToWorld(Vector3 localDirection) => Vector3.Transform(localDirection, Rotation);

    public Vector3 DirectionToLocal(Vector3 worldDirection) =>
        Vector3.Transform(worldDirection, Quaternion.Inverse(Rotation));

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    /// <summary>Hangs this object under another, or under none; <paramref name="keepWorld"/> leaves it where it is seen.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent)
        {
            return;
        }

        if (parent is not null && parent.IsWithin(this))
        {
            throw new InvalidOperationException($"{SceneObject.Path} cannot hang under its own descendant {parent.SceneObject.Path}.");
        }

        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        Siblings.Remove(this);
        Parent?.OnChildrenChanged();
        Parent = parent;
        if (parent is null)
        {
            SceneObject.Scene.RootList.Add(this);
        }
        else
        {
            parent._children.Add(this);
            SceneObject.MoveTo(parent.SceneObject.Scene);
            parent.OnChildrenChanged();
        }

        if (keepWorld)
        {
            _localScale = parent is null ? scale : Divide(scale, parent.WorldScale);
            SetPose(position, rotation);
        }

        Touch();
        OnParentChanged();
        Lifecycle.RefreshHierarchy(SceneObject);
    }

    /// <summary>True for the transform itself and for everything below <paramref name="ancestor"/>.</summary>
    public bool IsWithin(Transform ancestor)
    {
        for (var current = this; current is not null; current = current.Parent)
        {
            if (current == ancestor)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The descendant at a "/"-separated path of names, inactive ones included.</summary>
    public Transform? Find(string path)
    {
        var current = this;
        foreach (var name in path.Split('/'))
        {
            if (current._children.Find(child => child.SceneObject.Name == name) is not { } next)
            {
                return null;
            }

            current = next;
        }

        return current;
    }

    public Vector3 WorldScale => Parent is null ? _localScale : _localScale * Parent.WorldScale;

    protected internal virtual void OnChildrenChanged()
    {
    }

    protected virtual void OnParentChanged()
    {
    }

    /// <summary>A transform of the same kind for a copy of this object.</summary>
    protected internal virtual Transform CreateSibling(SceneObject sceneObject) => new(sceneObject);

    /// <summary>Takes over the placement of <paramref name="source"/>; the hierarchy stays.</summary>
    protected internal virtual void CopyFrom(Transform source)
    {
        _localPosition = source._localPosition;
        _localRotation = source._localRotation;
        _localScale = source._localScale;
        Touch();
    }

    internal void DetachFromSiblings()
    {
        Siblings.Remove(this);
        Parent?.OnChildrenChanged();
    }

    private static Vector3 Divide(Vector3 size, Vector3 by) => new(
        by.X == 0 ? size.X : size.X / by.X,
        by.Y == 0 ? size.Y : size.Y / by.Y,
        by.Z == 0 ? size.Z : size.Z / by.Z);

    private void Touch()
    {
        Version++;
        if (_stale)
        {
            return;
        }

        _stale = true;
        Moved?.Invoke();
        foreach (var child in _children)
        {
            child.Touch();
        }
    }

    private void Update()
    {
        if (!_stale)
        {
            return;
        }

        _stale = false;
        _world = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        _world.Translation = _localPosition;
        _worldRotation = _localRotation;
        if (Parent is not null)
        {
            _world *= Parent.World;
            _worldRotation = Quaternion.Concatenate(_localRotation, Parent.Rotation);
        }
    }
}
