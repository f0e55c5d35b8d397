namespace Bramblemane.Game;

/// <summary>Hides what only helps those who build a place.</summary>
public sealed class DisableOnProductionBuild : Component
{
    protected override void OnWake() => SceneObject.ActiveSelf = false;
}
