namespace Bramblemane.Game;

/// <summary>Whether the player may decorate a piece of ground.</summary>
public sealed class IsGridUnlocked : FlowBaseNode
{
    public GridData? GridData;

    [Output]
    public bool Value => GridData is not null && User.Homestead.IsGridUnlocked(GridData);
}
