namespace Bramblemane.Game;

/// <summary>A horse that the store sells.</summary>
public sealed class AssetDBIAPMountComponent : AssetDBEntryComponent
{
    private HorseDataInstance? _horseData;

    [Required]
    public HorseBreed? Breed;

    /// <summary>The horse that is for sale; it stays the same until it is sold or the game is closed.</summary>
    public HorseDataInstance HorseData => _horseData ??= HorseDataInstance.NewExample(Breed!);

    /// <summary>Answers the horse that was for sale; from then on another is shown.</summary>
    public HorseModel Sell()
    {
        var sold = HorseData.Model;
        _horseData = null;
        return sold;
    }
}
