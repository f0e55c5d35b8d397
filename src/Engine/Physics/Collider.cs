using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// A form that rays, searches and triggers find. A solid collider also stops loose bodies and, when it never moves,
/// walkers; a trigger stops nothing and tells <see cref="ITriggerListener"/>s on its object who is inside.
/// </summary>
public abstract class Collider : Component
{
    private static int _made;

    protected Collider() => Number = Interlocked.Increment(ref _made);

    [Authored]
    public bool IsTrigger
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The middle of the form, seen from the object.</summary>
    [Authored]
    public Vector3 Center
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// Say so of what changes its place while the game is played: triggers notice it, and it leaves no hole where one can
    /// walk. Objects with a navigation agent or a loose body, and all below them, say it by themselves.
    /// </summary>
    [Authored]
    public bool Moves
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// Names of layers. A trigger notices every solid collider on them, moving or not; without any it notices
    /// whatever <see cref="Moves"/>.
    /// </summary>
    [Authored]
    public string[] Notices
    {
        get;
        set
        {
            field = value;
            NoticedLayers = null;
        }
    } = [];

    public Bounds WorldBounds => Shape.Bounds;

    /// <summary>
    /// Who is in this trigger as its listeners were told. A listener that was switched off for a while and kept a list
    /// of its own can take it up again from here.
    /// </summary>
    public IEnumerable<Collider> Inside => Physics.Triggers.InsideOf(this);

    /// <summary>Numbers colliders in the order they were made, so that results can be sorted the same way in every run.</summary>
    internal int Number { get; }

    /// <summary>The collider's place in the table of those that are switched on, or -1.</summary>
    internal int Slot { get; set; } = -1;

    internal bool IsStale { get; set; }

    /// <summary>Whether a component on its object listens for walkers that touch it.</summary>
    internal bool FeelsWalkers { get; private set; }

    internal abstract ColliderShape Shape { get; }

    private int? NoticedLayers { get; set; }

    /// <summary>The point of the collider nearest to <paramref name="point"/>, which is the point itself when it lies inside.</summary>
    public virtual Vector3 Nearest(Vector3 point) => ShapeTests.Nearest(Shape, point);

    internal virtual bool Cast(in ColliderShape shape, Vector3 origin, Vector3 direction, float most, out float distance, out Vector3 normal) =>
        ShapeTests.Cast(shape, origin, direction, out distance, out normal) && distance <= most;

    internal bool DoesNotice(Collider other)
    {
        if (other.IsTrigger || other.SceneObject == SceneObject)
        {
            return false;
        }

        return Notices.Length == 0
            ? other.Moves
            : Layers.Contains(NoticedLayers ??= Layers.Mask(Notices), other.SceneObject.Layer);
    }

    protected internal override void OnEnable()
    {
        if (!Moves && SceneObject.GetInParents<IMover>() is not null)
        {
            Moves = true;
        }

        Transform.Moved += MarkStale;
        Physics.Add(this);
    }

    protected internal override void OnStart() =>
        FeelsWalkers = this is not GroundCollider && Get<ICollisionListener>() is not null && SceneObject.GetInParents<LooseBody>() is null;

    protected internal override void OnDisable()
    {
        Transform.Moved -= MarkStale;
        Physics.Remove(this);
    }

    protected void Change<T>(ref T member, T value)
    {
        member = value;
        MarkStale();
    }

    private void MarkStale()
    {
        if (Slot >= 0 && !IsStale)
        {
            IsStale = true;
            Physics.Colliders.AddStale(this);
        }
    }
}

/// <summary>Marks components that change the place of their object while the game is played.</summary>
internal interface IMover
{
    /// <summary>Call on waking, for colliders that were on the object before the mover.</summary>
    static void Mark(SceneObject moved)
    {
        foreach (var collider in moved.GetAllInChildren<Collider>(inactiveToo: true))
        {
            collider.Moves = true;
        }
    }
}
