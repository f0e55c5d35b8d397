/*
 * Shows the open or the folded object, by the state its base class swaps after the delay of each
 * use.
 */
namespace Bramblemane.Game;

/// <summary>A parasol that opens and folds.</summary>
public sealed class NPCParasolInteraction : NPCSwitchedInteraction
{
    [Authored]
    [Required]
    private SceneObject _openParasol = null!;

    [Authored]
    [Required]
    private SceneObject _closedParasol = null!;

    protected override void Show() => (_openParasol.ActiveSelf, _closedParasol.ActiveSelf) = (IsOn, !IsOn);
}
