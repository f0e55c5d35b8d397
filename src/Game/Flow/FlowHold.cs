namespace Bramblemane.Game;

/// <summary>
/// Something that a graph has taken from the player, such as input. It is given back once: when a node says so, or else
/// when the runner ends, so that no finished quest leaves the game without input or paused.
/// </summary>
public sealed class FlowHold : IDisposable
{
    private static readonly List<FlowHold> Open = [];

    private readonly IFlowState _state;
    private readonly Kind _kind;
    private readonly object? _reason;
    private readonly Action _giveBack;

    private FlowHold(IFlowState state, Kind kind, Action giveBack, object? reason) =>
        (_state, _kind, _giveBack, _reason) = (state, kind, giveBack, reason);

    public enum Kind
    {
        Input,
        Time,
        Movement,
        HUD,
        Timeline,
    }

    /// <param name="reason">Lets <see cref="Release"/> tell this hold from others of its kind.</param>
    public static FlowHold Take(IFlowState state, Kind kind, Action giveBack, object? reason = null)
    {
        var hold = new FlowHold(state, kind, giveBack, reason);
        Open.Add(hold);
        state.Own(hold);
        return hold;
    }

    /// <summary>Gives back the runner's latest hold of that kind; when it has none, that of another graph.</summary>
    public static void Release(IFlowState state, Kind kind, object? reason = null)
    {
        var holds = Open.FindAll(hold => hold._kind == kind && (reason is null || hold._reason == reason));
        (holds.FindLast(hold => hold._state == state) ?? holds.LastOrDefault())?.Dispose();
    }

    /// <summary>For a runner that stays, but will hear no more events.</summary>
    public static void ReleaseAll(IFlowState state)
    {
        foreach (var hold in Open.FindAll(hold => hold._state == state))
        {
            hold.Dispose();
        }
    }

    /// <summary>
    /// For plain switches that are not counted: the last writer decides, so earlier holds must not switch them back.
    /// </summary>
    public static void ForgetAll(Kind kind)
    {
        foreach (var hold in Open.FindAll(hold => hold._kind == kind))
        {
            hold.Forget();
        }
    }

    /// <summary>Ends the hold without giving anything back; false when it had ended before.</summary>
    public bool Forget()
    {
        _state.Disown(this);
        return Open.Remove(this);
    }

    public void Dispose()
    {
        if (Forget())
        {
            _giveBack();
        }
    }
}
