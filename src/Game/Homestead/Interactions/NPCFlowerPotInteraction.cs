namespace Bramblemane.Game;

/// <summary>A pot that gets its flowers and loses them again.</summary>
public sealed class NPCFlowerPotInteraction : NPCSwitchedInteraction
{
    [Authored]
    [Required]
    private SceneObject _flowers = null!;

    protected override void Show() => _flowers.ActiveSelf = IsOn;
}
