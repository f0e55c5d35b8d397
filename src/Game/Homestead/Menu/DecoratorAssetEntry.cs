namespace Bramblemane.Game;

/// <summary>One category of the decorator menu, and where it is offered.</summary>
public sealed class DecoratorAssetEntry
{
    [Required]
    public Sprite? Sprite;

    [Required]
    public Tag Tag = null!;

    /// <summary>Stands over its list.</summary>
    [Required]
    public LocalizationKey Title = null!;

    public bool Exterior = true;

    public bool Interior = true;

    public bool NeedsHouse;
}
