/*
 * Keeps the contacts of this step and of the one before, and turns their difference into enter,
 * stay and exit calls. Step swaps the lists, collects overlaps for triggers and near walkers for
 * solid colliders, carries over contacts of switched-off colliders, sorts, and then reports. The
 * order matters: Report walks both lists side by side and needs them sorted by key. Step should
 * run once per physics step, since each call counts as a new one.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>
/// Finds out once per physics step who is inside which trigger and who has walked against what, and tells the listeners
/// what changed.
/// </summary>
internal sealed class TriggerWatch
{
    /// <summary>
    /// The distance at which a walker counts as touching a solid collider: walkers stop short of it, and riders half a
    /// horse's length earlier.
    /// </summary>
    private const float Touching = 0.75f;

    /// <summary>
    /// The two lists change roles each step, so their storage is used again.
    /// </summary>
    private List<Contact> _now = [];
    private List<Contact> _before = [];

    /// <summary>
    /// The query is lazy and reads the current list, so use it up before the next Step. Contacts
    /// kept for switched-off colliders count as inside too.
    /// </summary>
    public IEnumerable<Collider> InsideOf(Collider trigger) =>
        _now.Where(contact => contact.Trigger == trigger && contact.IsAlive).Select(contact => contact.Other);

    public void Step(ColliderTable colliders)
    {
        (_before, _now) = (_now, _before);
        _now.Clear();
        FindContacts(colliders);
        KeepContactsOfSwitchedOff();
        CollectionsMarshal.AsSpan(_now).Sort(static (first, second) => first.Key.CompareTo(second.Key));
        Report();
    }

    private void FindContacts(ColliderTable colliders)
    {
        for (var slot = 0; slot < colliders.Count; slot++)
        {
            var trigger = colliders[slot];
            if (!trigger.IsTrigger)
            {
                // Solid colliders are searched only if they feel walkers; the rest cost nothing
                // more here.
                if (trigger.FeelsWalkers)
                {
                    FindWalkers(colliders, trigger);
                }

                continue;
            }

            ref readonly var shape = ref colliders.ShapeOf(slot);
            foreach (var found in colliders.Find(shape.Bounds))
            {
                var other = colliders[found];
                // Find goes by the bounds alone, so the exact shapes must still be compared.
                if (trigger.DoesNotice(other) && ShapeTests.Overlap(shape, colliders.ShapeOf(found)))
                {
                    _now.Add(new Contact(trigger, other));
                }
            }
        }
    }

    private void FindWalkers(ColliderTable colliders, Collider solid)
    {
        var bounds = colliders.ShapeOf(solid.Slot).Bounds;
        // The box is widened by the touching distance, or walkers that stop just short of the
        // solid would not be found.
        foreach (var found in colliders.Find(Bounds.Around(bounds.Center, bounds.HalfSize + new Vector3(Touching))))
        {
            var other = colliders[found];
            // Leaves out triggers, things that do not move, parts of the solid's own object and
            // whatever belongs to a loose body. The last two lines take the solid's point nearest
            // to the walker's middle and measure from there to the walker's own surface. The var
            // pattern only gives that point a name.
            if (other is { Moves: true, IsTrigger: false }
                && !other.Transform.IsWithin(solid.Transform)
                && other.SceneObject.GetInParents<LooseBody>() is null
                && solid.Nearest(other.WorldBounds.Center) is var point
                && Vector3.Distance(point, other.Nearest(point)) < Touching)
            {
                _now.Add(new Contact(solid, other));
            }
        }
    }

    /// <summary>Hiding the player for a scene must change nothing, so its contacts wait until it is seen again.</summary>
    private void KeepContactsOfSwitchedOff()
    {
        foreach (var contact in _before)
        {
            // Without this the contact would be missing from the new list and, once the collider
            // is back, a walker still inside would enter a second time. Contacts with a destroyed
            // collider are dropped.
            if (contact.IsAlive && !contact.IsOn)
            {
                _now.Add(contact);
            }
        }
    }

    /// <summary>Both lists are sorted and final before the first listener is called, whatever it changes.</summary>
    private void Report()
    {
        var before = 0;
        var now = 0;
        while (before < _before.Count || now < _now.Count)
        {
            // A negative order means the contact is only in the old list, a positive one only in
            // the new, and 0 in both. With old keys 1, 2 and new keys 2, 3, contact 1 ends, 2
            // stays and 3 begins. A list that is used up leaves the rest to the other.
            var order = before == _before.Count ? 1
                : now == _now.Count ? -1
                : _before[before].Key.CompareTo(_now[now].Key);
            var contact = order < 0 ? _before[before] : _now[now];
            before += order <= 0 ? 1 : 0;
            now += order >= 0 ? 1 : 0;
            // Asked again for each contact, because an earlier listener may have destroyed or
            // switched off a collider. A destroyed one therefore brings no exit call.
            if (!contact.IsAlive || !contact.IsOn)
            {
                continue;
            }

            if (contact.Trigger.IsTrigger)
            {
                Tell(contact, order);
            }
            else if (order != 0)
            {
                TellOfTouch(contact.Trigger, contact.Other, hasBegun: order > 0);
            }
        }
    }

    private static void TellOfTouch(Collider solid, Collider walker, bool hasBegun)
    {
        var middle = walker.WorldBounds.Center;
        var point = solid.Nearest(middle);
        // When the walker's middle lies inside the solid, both points are the same and have no
        // direction between them, so up is used instead of normalizing zero.
        var collision = new Collision(walker, point, point == middle ? Vector3.UnitY : Vector3.Normalize(point - middle));
        // The copy lets a listener add or remove components without disturbing the loop.
        foreach (var listener in solid.SceneObject.GetAll<ICollisionListener>().ToArray())
        {
            Guard.Run(listener, hasBegun ? () => listener.OnCollisionEnter(collision) : () => listener.OnCollisionExit(walker));
        }
    }

    private static void Tell(Contact contact, int order)
    {
        var components = contact.Trigger.SceneObject.Components;
        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is not ITriggerListener listener)
            {
                continue;
            }

            // The try stands inside the loop so that a listener that throws is logged and the ones
            // after it are still told.
            try
            {
                switch (order)
                {
                    case < 0:
                        listener.OnTriggerExit(contact.Other);
                        break;
                    case > 0:
                        listener.OnTriggerEnter(contact.Other);
                        break;
                    default:
                        listener.OnTriggerStay(contact.Other);
                        break;
                }
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, components[index]);
            }
        }
    }

    private readonly record struct Contact(Collider Trigger, Collider Other)
    {
        /// <summary>
        /// The trigger's number fills the upper half, so contacts sort by trigger first and then by
        /// the other collider: 2 and 5 give 2 * 2^32 + 5. The casts to uint keep a negative number
        /// from spilling into the upper half.
        /// </summary>
        public ulong Key { get; } = ((ulong)(uint)Trigger.Number << 32) | (uint)Other.Number;

        public bool IsAlive => !Trigger.IsDestroyed && !Other.IsDestroyed;

        public bool IsOn => Trigger.Slot >= 0 && Other.Slot >= 0;
    }
}
