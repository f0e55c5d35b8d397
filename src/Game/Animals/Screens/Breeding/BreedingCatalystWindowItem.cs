namespace Bramblemane.Game;

/// <summary>A catalyst in the list, with its description.</summary>
public sealed class BreedingCatalystWindowItem : UIItemController
{
    [Authored]
    [Required]
    private Label _catalystDescription = null!;

    public override void Setup(AssetDBEntryAsset item, int count)
    {
        base.Setup(item, count);
        _catalystDescription.Text = item.HumanDescription;
    }
}
