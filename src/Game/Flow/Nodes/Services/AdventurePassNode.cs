namespace Bramblemane.Game;

/// <summary>Whether a season's pass has been loaded.</summary>
public sealed class AdventurePassNode : FlowBaseNode
{
    private readonly Injected<AdventurePassManager> _adventurePassManager = new();

    [Output]
    public bool IsActive => _adventurePassManager.Required.HasInitialized;
}
