/*
 * Shows one of two objects, by the state its base class swaps after the delay of each use.
 */
namespace Bramblemane.Game;

/// <summary>A box that opens and shuts.</summary>
public sealed class NPCBoxInteraction : NPCSwitchedInteraction
{
    [Authored]
    [Required]
    private SceneObject _openBox = null!;

    [Authored]
    [Required]
    private SceneObject _closedBox = null!;

    protected override void Show() => (_openBox.ActiveSelf, _closedBox.ActiveSelf) = (IsOn, !IsOn);
}
