namespace Bramblemane.Game;

/// <summary>One of the quests that fit, another on every read.</summary>
public sealed class Quest2SelectRandomNode : Quest2SelectNode
{
    [Output]
    public Quest2Asset? Quest => Select().ToArray() is { Length: > 0 } quests ? quests[Chance.Source.Next(quests.Length)] : null;
}
