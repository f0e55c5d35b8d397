namespace Bramblemane.Game;

/// <summary>What the nodes share that look through all quests for those that fit a description.</summary>
public abstract class Quest2SelectNode : FlowBaseNode
{
    private readonly Injected<DatabaseManager> _databaseManager = new();

    [Required]
    public Quest2FilterNode? Filter;

    /// <summary>In the order of the database.</summary>
    protected IEnumerable<Quest2Asset> Select() =>
        _databaseManager.Required.Quests.DB.Where((Filter ?? throw NodeError("A filter is not specified.")).RunFilter);
}
