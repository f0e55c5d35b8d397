/*
 * Keeps the switched-on colliders packed in slots 0 to Count - 1 and answers which of them have
 * bounds that meet a box or a ray. Add and AddStale only queue a collider; Refresh then reads its
 * shape, writes the bounds to its slot and calls back, so a search made before Refresh sees old
 * places. Both searches test whole blocks of the flat arrays and let Keep gather matching slots in
 * one shared buffer. Answers go by bounds alone and still need an exact test. Removal refills
 * gaps, so a slot number may mean another collider afterwards.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Bramblemane.Engine;

/// <summary>
/// All colliders that are switched on, with their bounds in flat arrays that are tested eight at a time.
/// For some thousands of colliders that beats any tree, and it is never out of balance.
/// </summary>
/// <param name="placed">Hears of every collider that is new or has changed.</param>
internal sealed class ColliderTable(Action<Collider> placed)
{
    /// <summary>
    /// May hold a collider twice, or one already removed; IsStale decides in Refresh whether an
    /// entry still counts.
    /// </summary>
    private readonly List<Collider> _stale = [];
    /// <summary>
    /// Indexed by axis, then by slot, so that one vector load takes the same axis of neighbouring
    /// slots.
    /// </summary>
    private readonly float[][] _low = [[], [], []];
    private readonly float[][] _high = [[], [], []];
    private Collider[] _colliders = [];
    private ColliderShape[] _shapes = [];
    private int[] _found = [];
    private int _foundCount;

    public int Count { get; private set; }

    public ReadOnlySpan<Collider> All => _colliders.AsSpan(0, Count);

    /// <summary>As of the last <see cref="Refresh"/>.</summary>
    public ref readonly ColliderShape ShapeOf(int slot) => ref _shapes[slot];

    public Collider this[int slot] => _colliders[slot];

    public void Add(Collider collider)
    {
        if (Count == _colliders.Length)
        {
            Grow();
        }

        collider.Slot = Count;
        _colliders[Count++] = collider;
        // Set by hand, as the slot has no valid shape yet; it also keeps a change before the next
        // Refresh from queueing the collider again.
        collider.IsStale = true;
        _stale.Add(collider);
    }

    /// <summary>
    /// Fills the gap with the last collider: of five, removing slot 1 moves the one in slot 4
    /// there. The collider must be in the table, as its Slot serves as an index.
    /// </summary>
    public void Remove(Collider collider)
    {
        var last = --Count;
        if (collider.Slot != last)
        {
            _colliders[collider.Slot] = _colliders[last];
            _colliders[collider.Slot].Slot = collider.Slot;
            // The shape must move along, because Refresh rewrites only stale colliders.
            SetShape(collider.Slot, _shapes[last]);
        }

        _colliders[last] = null!;
        collider.Slot = -1;
        // An entry may still wait in the stale list; with the flag down, Refresh skips it instead
        // of writing to slot -1.
        collider.IsStale = false;
    }

    public void AddStale(Collider collider) => _stale.Add(collider);

    /// <summary>Takes up the places and sizes that changed since the last time; every question begins with it.</summary>
    public void Refresh()
    {
        if (_stale.Count == 0)
        {
            return;
        }

        foreach (var collider in _stale)
        {
            if (collider.IsStale)
            {
                collider.IsStale = false;
                SetShape(collider.Slot, collider.Shape);
                // The callback must not mark a collider stale: adding to the list while it is
                // enumerated makes the loop throw.
                placed(collider);
            }
        }

        _stale.Clear();
    }

    /// <summary>Slots of all colliders whose bounds meet <paramref name="bounds"/>; valid until the next search.</summary>
    public ReadOnlySpan<int> Find(Bounds bounds)
    {
        _foundCount = 0;
        ref var lowsX = ref Start(_low[0]);
        ref var highsX = ref Start(_high[0]);
        ref var lowsY = ref Start(_low[1]);
        ref var highsY = ref Start(_high[1]);
        ref var lowsZ = ref Start(_low[2]);
        ref var highsZ = ref Start(_high[2]);
        var lowX = Vector256.Create(bounds.Min.X);
        var lowY = Vector256.Create(bounds.Min.Y);
        var lowZ = Vector256.Create(bounds.Min.Z);
        var highX = Vector256.Create(bounds.Max.X);
        var highY = Vector256.Create(bounds.Max.Y);
        var highZ = Vector256.Create(bounds.Max.Z);
        // The last vector may reach past Count, but not past the arrays, whose lengths are
        // multiples of eight; Keep drops the surplus.
        for (var first = 0; first < Count; first += Vector256<float>.Count)
        {
            var meets = Vector256.LessThanOrEqual(Load(ref lowsX, first), highX)
                & Vector256.GreaterThanOrEqual(Load(ref highsX, first), lowX)
                & Vector256.LessThanOrEqual(Load(ref lowsZ, first), highZ)
                & Vector256.GreaterThanOrEqual(Load(ref highsZ, first), lowZ)
                & Vector256.LessThanOrEqual(Load(ref lowsY, first), highY)
                & Vector256.GreaterThanOrEqual(Load(ref highsY, first), lowY);
            Keep(first, meets.ExtractMostSignificantBits());
        }

        return _found.AsSpan(0, _foundCount);
    }

    /// <summary>Slots of all colliders whose bounds the ray passes; valid until the next search.</summary>
    public ReadOnlySpan<int> Find(Vector3 origin, Vector3 direction, float most)
    {
        _foundCount = 0;
        ref var lowsX = ref Start(_low[0]);
        ref var highsX = ref Start(_high[0]);
        ref var lowsY = ref Start(_low[1]);
        ref var highsY = ref Start(_high[1]);
        ref var lowsZ = ref Start(_low[2]);
        ref var highsZ = ref Start(_high[2]);
        var originX = Vector256.Create(origin.X);
        var originY = Vector256.Create(origin.Y);
        var originZ = Vector256.Create(origin.Z);
        var overX = Vector256.Create(Invert(direction.X));
        var overY = Vector256.Create(Invert(direction.Y));
        var overZ = Vector256.Create(Invert(direction.Z));
        var end = Vector256.Create(most);
        for (var first = 0; first < Count; first += Vector256<float>.Count)
        {
            // Distances at which the ray crosses both planes of an axis: from 0 with direction
            // 0.5, bounds of 2 and 4 give 4 and 8. The ray is inside from the latest entry to the
            // earliest exit.
            var one = (Load(ref lowsX, first) - originX) * overX;
            var other = (Load(ref highsX, first) - originX) * overX;
            var enter = Vector256.MinNative(one, other);
            var leave = Vector256.MaxNative(one, other);
            one = (Load(ref lowsY, first) - originY) * overY;
            other = (Load(ref highsY, first) - originY) * overY;
            enter = Vector256.MaxNative(enter, Vector256.MinNative(one, other));
            leave = Vector256.MinNative(leave, Vector256.MaxNative(one, other));
            one = (Load(ref lowsZ, first) - originZ) * overZ;
            other = (Load(ref highsZ, first) - originZ) * overZ;
            enter = Vector256.MaxNative(enter, Vector256.MinNative(one, other));
            leave = Vector256.MinNative(leave, Vector256.MaxNative(one, other));
            // A negative enter passes, so a ray that begins inside the bounds finds them; a
            // negative leave puts them behind the origin.
            var passes = Vector256.LessThanOrEqual(enter, leave)
                & Vector256.GreaterThanOrEqual(leave, Vector256<float>.Zero)
                & Vector256.LessThanOrEqual(enter, end);
            Keep(first, passes.ExtractMostSignificantBits());
        }

        return _found.AsSpan(0, _foundCount);
    }

    private static ref float Start(float[] values) => ref MemoryMarshal.GetArrayDataReference(values);

    private static Vector256<float> Load(ref float values, int first) => Vector256.LoadUnsafe(ref values, (nuint)first);

    /// <summary>
    /// Near 0 a huge finite factor stands in, since infinity times a difference of 0 would be NaN.
    /// Losing the sign does no harm: minimum and maximum sort the crossings.
    /// </summary>
    private static float Invert(float value) => MathF.Abs(value) < 1e-12f ? 1e30f : 1 / value;

    /// <summary>
    /// Turns a lane mask into slots, lowest first: with first 8 and binary bits 100100 they are 10
    /// and 13. Once one is past Count, so are the rest.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Keep(int first, uint bits)
    {
        while (bits != 0)
        {
            var slot = first + BitOperations.TrailingZeroCount(bits);
            bits &= bits - 1;
            if (slot >= Count)
            {
                return;
            }

            _found[_foundCount++] = slot;
        }
    }

    private void SetShape(int slot, in ColliderShape shape)
    {
        _shapes[slot] = shape;
        // Comparisons with NaN are false, so neither search finds a shape that is nothing.
        var (low, high) = shape.IsNothing ? (new Vector3(float.NaN), new Vector3(float.NaN)) : (shape.Bounds.Min, shape.Bounds.Max);
        for (var axis = 0; axis < 3; axis++)
        {
            _low[axis][slot] = low[axis];
            _high[axis][slot] = high[axis];
        }
    }

    private void Grow()
    {
        // Lengths go 64, 128, 256 and so on; one that is no multiple of eight would let a search
        // read beyond the arrays.
        var size = Math.Max(64, Count * 2);
        Array.Resize(ref _colliders, size);
        Array.Resize(ref _shapes, size);
        Array.Resize(ref _found, size);
        for (var axis = 0; axis < 3; axis++)
        {
            Array.Resize(ref _low[axis], size);
            Array.Resize(ref _high[axis], size);
        }
    }
}
