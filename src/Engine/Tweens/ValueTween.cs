namespace Bramblemane.Engine;

/// <summary>Changes one value from where it stands when the movement begins to another.</summary>
public sealed class ValueTween<T> : Tween
    where T : struct
{
    private readonly Func<T> _read;
    private readonly Action<T> _write;
    private readonly Func<T, T, float, T> _mix;
    private T? _givenStart;
    private T _start;

    internal ValueTween(Living target, Func<T> read, Action<T> write, T end, float seconds, Func<T, T, float, T> mix)
        : base(target)
    {
        _read = read;
        _write = write;
        _mix = mix;
        EndValue = end;
        Duration = seconds;
    }

    public override float Duration { get; }

    public T EndValue { get; }

    /// <summary>Begins at this value, whatever the target has by then; it is set at once.</summary>
    public ValueTween<T> From(T start)
    {
        _givenStart = start;
        _write(start);
        return this;
    }

    private protected override void Begin() => _start = _givenStart ?? _read();

    private protected override void Show(int round, float share)
    {
        var moved = Ease.At(Mirror(round, share));
        _write(_mix(_start, EndValue, LoopKind == LoopKind.Increment ? moved + round : moved));
    }

    private protected override void Reset() => _write(_start);
}
