namespace Bramblemane.Game;

/// <summary>A volume of the world that knows who is in it or against it, and tells every graph who comes and goes.</summary>
public sealed class TriggerInvokeEvent : Component, ITriggerListener, ICollisionListener
{
    private const int MostFound = 32;

    private readonly List<Collider> _triggering = [];
    private readonly List<Collider> _colliding = [];
    private readonly List<Collider> _found = [];
    private Routine? _search;

    /// <summary>Without it only the player counts.</summary>
    public bool InvokeOnAllColliders;

    /// <summary>Looks for solid things after every physics step, for those that do not move and so are never noticed.</summary>
    public bool SearchForColliders;

    /// <summary>Looks for other volumes after every physics step.</summary>
    public bool SearchForTriggers;

    /// <summary>The search looks on all layers when none is named.</summary>
    public string[] SearchLayers = [];

    public bool IsTriggering(SceneObject other) => Holds(_triggering, other) || Holds(_found, other);

    public bool IsColliding(SceneObject other) => Holds(_colliding, other);

    void ITriggerListener.OnTriggerEnter(Collider other) => Enter(_triggering, other);

    /// <summary>When a volume is switched on again, everything that stands in it enters anew.</summary>
    void ITriggerListener.OnTriggerStay(Collider other) => Enter(_triggering, other);

    void ITriggerListener.OnTriggerExit(Collider other) => Exit(_triggering, other);

    void ICollisionListener.OnCollisionEnter(Collision collision) => Enter(_colliding, collision.Other);

    void ICollisionListener.OnCollisionExit(Collider other) => Exit(_colliding, other);

    protected override void OnEnable()
    {
        if (SearchForColliders || SearchForTriggers)
        {
            _search = StartRoutine(CoSearch());
        }
    }

    protected override void OnDisable()
    {
        _search?.Stop();
        _triggering.Clear();
        _colliding.Clear();
        _found.Clear();
    }

    private static bool Holds(List<Collider> contacts, SceneObject other)
    {
        foreach (var contact in contacts)
        {
            if (!contact.IsDestroyed && contact.SceneObject == other)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>An object comes with its first collider and leaves with its last.</summary>
    private void Enter(List<Collider> contacts, Collider other)
    {
        if (!IsActiveAndEnabled || contacts.Contains(other) || !(InvokeOnAllColliders || other.IsPlayer()))
        {
            return;
        }

        var wasThere = IsThere(contacts, other.SceneObject);
        contacts.RemoveAll(static contact => contact.IsDestroyed);
        contacts.Add(other);
        if (!wasThere)
        {
            Tell(contacts == _colliding ? World.TriggerEvent.EventState.CollideEnter : World.TriggerEvent.EventState.TriggerEnter, other);
        }
    }

    private void Exit(List<Collider> contacts, Collider other)
    {
        if (contacts.Remove(other) && !other.IsDestroyed && !IsThere(contacts, other.SceneObject))
        {
            Tell(contacts == _colliding ? World.TriggerEvent.EventState.CollideExit : World.TriggerEvent.EventState.TriggerExit, other);
        }
    }

    private bool IsThere(List<Collider> contacts, SceneObject other) => contacts == _colliding ? IsColliding(other) : IsTriggering(other);

    private void Tell(World.TriggerEvent.EventState state, Collider other) =>
        EventManager<World.TriggerEvent>.Invoke(new(state, SceneObject, other.SceneObject));

    private IEnumerator<Wait?> CoSearch()
    {
        var volume = Get<Collider>();
        if (volume is not (SphereCollider or BoxCollider))
        {
            Log.OE(this, "Unsupported collider type", volume?.GetType().Name);
            yield break;
        }

        var hits = new Collider[MostFound];
        int? mask = SearchLayers.Length > 0 ? Layers.Mask(SearchLayers) : null;
        while (true)
        {
            yield return Wait.FixedStep;
            var center = Transform.Position + volume.Center;
            var count = volume is BoxCollider box
                ? Physics.OverlapBox(center, box.Size / 2, Transform.Rotation, hits, mask, SearchForTriggers)
                : Physics.OverlapSphere(center, ((SphereCollider)volume).Radius, hits, mask, SearchForTriggers);
            TakeFound(hits.AsSpan(0, count));
        }
    }

    private void TakeFound(ReadOnlySpan<Collider> hits)
    {
        foreach (var hit in hits)
        {
            if (hit.SceneObject != SceneObject && (hit.IsTrigger ? SearchForTriggers : SearchForColliders))
            {
                Enter(_found, hit);
            }
        }

        // A listener may switch the volume off, which empties the list.
        for (var index = _found.Count - 1; index >= 0 && index < _found.Count; index--)
        {
            if (!hits.Contains(_found[index]))
            {
                Exit(_found, _found[index]);
            }
        }
    }
}
