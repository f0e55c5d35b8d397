/*
 * Swaps one material of the lamp and its shine by the state kept in the base class, on waking and
 * after each use.
 */
namespace Bramblemane.Game;

/// <summary>A lamp or a fire that is lit and put out.</summary>
public sealed class NPCLampPostInteraction : NPCSwitchedInteraction
{
    [Authored]
    [Required]
    private Renderer _lampRenderer = null!;

    [Authored]
    private int _materialIndex;

    [Authored]
    [Required]
    private Material _litMaterial = null!;

    [Authored]
    [Required]
    private Material _unlitMaterial = null!;

    [Authored]
    [Required]
    private SceneObject _shine = null!;

    /// <summary>
    /// Changes only the slot at _materialIndex; a material given from outside lasts until the next
    /// Show.
    /// </summary>
    public void AssignMaterial(Material material) => _lampRenderer.SetMaterial(_materialIndex, material);

    protected override void Show()
    {
        AssignMaterial(IsOn ? _litMaterial : _unlitMaterial);
        _shine.ActiveSelf = IsOn;
    }
}
