namespace Bramblemane.Game;

/// <summary>A wall whose upper part content can take away, to show what is behind it.</summary>
public sealed class HomeSteadHouseWall : Component
{
    [Authored]
    [Required]
    private Renderer _topWall = null!;

    public void ToggleFade(bool toggledOn) => _topWall.SceneObject.ActiveSelf = !toggledOn;
}
