namespace Bramblemane.Game;

/// <summary>What designers decide about the store as a whole.</summary>
public sealed class IAPManagerSettings : DataAsset
{
    /// <summary>The main harmony, by which graphs tell how much of an item is found.</summary>
    [Required]
    public Harmony Harmony = null!;

    [Required]
    public StorageParameterBool IsIAPTutorialActive = null!;

    [Required]
    public BaseScreenshotterAsset AdventurePassChestScreenshotter = null!;

    [Required]
    public Sprite AdventurePassChestImagePremium = null!;

    [Required]
    public Sprite AdventurePassChestImageFree = null!;

    /// <summary>Stands in the place of a price of 0.</summary>
    [Required]
    public LocalizationKey LocaFree = null!;

    public int NumOffersInSpecialOffersTab = 7;

    public int NumOffersInEventOffers = 7;
}
