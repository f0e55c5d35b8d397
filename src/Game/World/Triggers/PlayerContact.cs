namespace Bramblemane.Game;

/// <summary>The one test by which volumes tell the player from everybody else.</summary>
internal static class PlayerContact
{
    public static bool IsPlayer(this Collider other) => other.SceneObject == GameLevel.Instance?.Player?.SceneObject;
}
