namespace Bramblemane.Game;

/// <summary>The player's rider.</summary>
public sealed class SceneObjectPlayerNode : SceneObjectLookupNode
{
    [Output]
    public bool Has => FindSilently() is not null;

    protected override SceneObject? FindRoot() => GameLevel.Instance?.Player.OrNone()?.SceneObject;

    protected override NodeException Missing() => NodeError("Player is not set.");
}
