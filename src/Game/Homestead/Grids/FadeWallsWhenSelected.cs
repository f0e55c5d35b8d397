namespace Bramblemane.Game;

/// <summary>Lets the camera look into the room that the player is in, by hiding the upper part of its walls.</summary>
public sealed class FadeWallsWhenSelected : Component, IChecksContent
{
    [Sibling]
    private ExpansionGrid _expansion = null!;

    /// <summary>The second child of each is its upper part.</summary>
    [Authored]
    [Required]
    private Transform[] _wallsToFade = [];

    public void CheckContent(Action<string, string> report)
    {
        if (_wallsToFade.Any(wall => wall.Children.Count < 2))
        {
            report("wallsToFade", "each needs a lower and an upper part as its children");
        }
    }

    protected override void OnEnable() => this.ListenWhileEnabled<Homestead.GridSelected>(OnGridSelected);

    private void OnGridSelected(Homestead.GridSelected selected)
    {
        foreach (var wall in _wallsToFade)
        {
            wall.Children[1].SceneObject.ActiveSelf = selected.Grid?.GridData != _expansion.GridData;
        }
    }
}
