namespace Bramblemane.Game;

/// <summary>Any node of a flow graph; on its own the base of those that only answer values.</summary>
public abstract class FlowBaseNode : Node
{
    /// <summary>Stands for every number where a node looks for one. <see cref="Fits"/> knows it.</summary>
    public const int AnyNumber = -1;

    private readonly Injected<UserManager> _userManager = new();

    protected static bool HasFlowNeedle => FlowThread.ExecutingNeedle is not null;

    /// <summary>The player's rider, or null in a scene without one.</summary>
    protected static Player? Player => GameLevel.Instance?.Player.OrNone();

    protected User User => _userManager.Required.LocalUser;

    protected static bool Fits(int wanted, int? number) => wanted == AnyNumber || wanted == number;

    /// <summary>The needle that is executing. Keep it to go on later.</summary>
    protected FlowNeedle GetFlowNeedle() => FlowThread.ExecutingNeedle ?? throw NodeError("Executing Needle is null");

    protected IFlowState GetFlowState() => GetFlowNeedle().State;

    /// <summary>The living object that an input gives; without one the node fails with <paramref name="missing"/>.</summary>
    protected SceneObject GetObject(Input<SceneObject> input, string missing) => input.Read().OrNone() ?? throw NodeError(missing);

    protected T GetComponent<T>(Input<SceneObject> input, string missingObject, string missingComponent)
        where T : class => GetObject(input, missingObject).Get<T>() ?? throw NodeError(missingComponent);

    /// <summary>Throw it when the node cannot go on: <c>Item.Read() ?? throw NodeError("No item")</c>.</summary>
    protected NodeException NodeError(params ReadOnlySpan<object?> parts) => new(this, parts);

    /// <summary>Reads an input while <paramref name="needle"/> is not executing: in a routine or for an outside question.</summary>
    protected T? Read<T>(FlowNeedle needle, Input<T> input)
    {
        using (FlowThread.UsingState(needle, this))
        {
            return input.Read();
        }
    }

    /// <summary>The value that the nearest needle with an override for <paramref name="id"/> was given.</summary>
    protected T? FindOverride<T>(FlowOverrideId? id, Func<FlowOverrides, FlowOverrides.IDValueCollection<T>> kind)
    {
        if (id is null)
        {
            throw NodeError("Override ID is null.");
        }

        for (var needle = GetFlowNeedle(); needle is not null; needle = needle.Parent)
        {
            if (kind(needle.Overrides).TryGetValue(id, out var value))
            {
                return value;
            }
        }

        return default;
    }
}
