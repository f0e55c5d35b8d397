namespace Bramblemane.Game;

/// <summary>All quests that fit, or nothing when none does.</summary>
public sealed class Quest2SelectEveryNode : Quest2SelectNode
{
    [Output]
    public Quest2Asset[]? Quests => Select().ToArray() is { Length: > 0 } quests ? quests : null;
}
