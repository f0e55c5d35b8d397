namespace Bramblemane.Game;

/// <summary>Its object is only there when the grid was unlocked before the area was entered.</summary>
public sealed class ToggleWithGridUnlock : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Sibling]
    private ExpansionGrid _expansion = null!;

    protected override void OnStart()
    {
        SceneObject.ActiveSelf = _userManager.LocalUser.Homestead.IsGridUnlocked(_expansion.GridData);
    }
}
