namespace Bramblemane.Game;

/// <summary>The first quest that fits.</summary>
public sealed class Quest2SelectAnyNode : Quest2SelectNode
{
    [Output]
    public bool HasAny => Quest is not null;

    [Output]
    public Quest2Asset? Quest => Select().FirstOrDefault();
}
