namespace Bramblemane.Game;

/// <summary>Introduces an item that the player holds for the first time.</summary>
public sealed class PickedUpNewItemWindow : Window
{
    [Required]
    public Label Title = null!;

    [Required]
    public Label Body = null!;

    [Required]
    public Image Image = null!;

    [Inject]
    private ObjectScreenshotterManager? _objectScreenshotter;

    /// <summary>Set by the opener of the window.</summary>
    public AssetDBEntryAsset? Item { get; set; }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        if (Item is { } item)
        {
            Title.Text = item.HumanName;
            Body.Text = item.HumanDescription;
            Image.Sprite = _objectScreenshotter?.GetSprite(item);
        }
    }
}
