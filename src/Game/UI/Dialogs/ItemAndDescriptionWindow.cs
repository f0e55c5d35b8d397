/*
 * Shows an item either as a flat picture or as a rendered model, never both: each display setter
 * ends in Show, which switches one on and the other off. The opener fills the window through its
 * write-only properties, and the latest display setter wins. RenderAsset and RenderAssetOnPlayer
 * choose between the two ways by what the item and the window provide, then hand over to the other
 * setters. The rarity, the category icon and the buy button are optional; rarity and button stay
 * hidden until asked for.
 */
namespace Bramblemane.Game;

/// <summary>Shows one item closely: turned by hand where there is a model of it, with all that is known about it.</summary>
public sealed class ItemAndDescriptionWindow : Window
{
    [Required]
    [Authored]
    private Label _textHeader = null!;

    [Required]
    [Authored]
    private Label _textTitle = null!;

    [Required]
    [Authored]
    private Label _textDescription = null!;

    [Required]
    [Authored]
    private RTRawImageRenderer _rtRawImageRenderer = null!;

    [Required]
    [Authored]
    private Image _image = null!;

    [Authored]
    private Template? _templatePlayerForDisplay;

    [Authored]
    private Button? _buyPremiumButton;

    [Authored]
    private RaritySpriteAssetMap? _rarityBackgroundAssetMap;

    [Authored]
    private RarityColorAssetMap? _rarityColorAssetMap;

    [Authored]
    private Image? _rarityBackground;

    [Authored]
    private Label? _rarityText;

    [Authored]
    private IAPCategoryInfoAssetMap? _assetMap;

    [Authored]
    private Image? _categoryIcon;

    [Inject]
    private ObjectScreenshotterManager? _objectScreenshotterManager;

    [Inject]
    private CDNManager? _cdnManager;

    /// <summary>
    /// The model now on display, kept so that Preview can destroy it when the next one comes.
    /// </summary>
    private SceneObject? _previewed;

    public string Header
    {
        set => _textHeader.ShowText(value);
    }

    public string Title
    {
        set => _textTitle.Text = value;
    }

    public string Description
    {
        set => _textDescription.Text = value;
    }

    /// <summary>The category, which has an icon and a name.</summary>
    public Tag? Tag
    {
        set
        {
            // No tag, no map or no icon for the tag all lead to null, which hides the icon.
            var icon = value is null ? null : _assetMap?.GetIcon(value);
            _categoryIcon?.Sprite = icon;
            _categoryIcon?.SceneObject.ActiveSelf = icon is not null;
            // A tag with a known name replaces the header, so a header of the opener's own must be
            // set after the tag. Without a name the header stays.
            if (value is not null && _assetMap?.GetLocalization(value) is { } name)
            {
                Header = name.Text;
            }
        }
    }

    /// <summary>A picture from the content server.</summary>
    public string ThumbnailUrl
    {
        set
        {
            // Hides whatever was shown before while the picture loads; if loading fails, both
            // displays stay hidden.
            Show(picture: false, preview: false);
            _cdnManager?.LoadImage(value, (isLoaded, picture) =>
            {
                // The answer can come after the window was destroyed, when its image must no
                // longer be touched.
                if (isLoaded && !IsDestroyed && picture is not null)
                {
                    Sprite = picture;
                }
            });
        }
    }

    public Sprite? Sprite
    {
        set
        {
            _image.Sprite = value;
            Show(picture: true, preview: false);
        }
    }

    public BaseScreenshotterAsset Screenshotter
    {
        set
        {
            // The picture is made to the size of the image element, with fractions cut off: 127.6
            // by 64.2 asks for 127 by 64.
            var size = _image.Rectangle.Size;
            Sprite = _objectScreenshotterManager?.GetSpriteWithSize(value, (int)size.X, (int)size.Y);
        }
    }

    /// <summary>Items without a model show their picture.</summary>
    public AssetDBEntryAsset RenderAsset
    {
        set
        {
            if (value.PictureDescription is { } descriptor)
            {
                RenderScreenshotter = descriptor;
            }
            else
            {
                Sprite = value.SpriteUI;
            }
        }
    }

    public BaseScreenshotterAsset RenderScreenshotter
    {
        set
        {
            // Without a template the display stays as it was.
            if (value.GetTemplate() is not { } shown)
            {
                return;
            }

            // Position and rotation come from the description, but the depth is set to 0.
            shown.Transform.SetPose(value.Position with { Z = 0 }, Turn.FromDegrees(value.Rotation));
            _rtRawImageRenderer.SetCameraRotation(Vector3.Zero);
            Preview(shown);
        }
    }

    /// <summary>Clothes are seen best on a rider.</summary>
    public AssetDBEntryAsset RenderAssetOnPlayer
    {
        set
        {
            if (_templatePlayerForDisplay is null)
            {
                // Without a rider to dress, the item is shown by itself.
                RenderAsset = value;
                return;
            }

            _rtRawImageRenderer.EncapsulateDisplayObjectHeightOnly = true;
            // A fresh figure for each item, turned half around; Preview destroys the one before
            // it.
            var figure = _templatePlayerForDisplay.Instantiate(Vector3.Zero, Turn.Yaw(180));
            figure.GetInChildren<PlayerCustomization>()?.SetItem(value, ignoreLinkedItems: false);
            _rtRawImageRenderer.CameraPivot.LocalRotation = Quaternion.Identity;
            Preview(figure);
        }
    }

    public AssetDBEntryAsset RarityByItem
    {
        set
        {
            // Label and background appear together: a window that lacks either shows no rarity at
            // all.
            if (_rarityText is null || _rarityBackground is null)
            {
                return;
            }

            _rarityText.SceneObject.ActiveSelf = true;
            _rarityText.Text = RarityTextBackground.NameOf(value.Rarity);
            // A rarity without a colour of its own keeps the label's present colour.
            _rarityText.Color = _rarityColorAssetMap?.GetByType(value.Rarity)?.Color ?? _rarityText.Color;
            _rarityBackground.SceneObject.ActiveSelf = true;
            _rarityBackground.Sprite = _rarityBackgroundAssetMap?.GetByType(value.Rarity);
        }
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    /// <summary>The latest call decides what the button does.</summary>
    public void ShowBuyButton(Action? action)
    {
        if (_buyPremiumButton is not { } button)
        {
            return;
        }

        button.SceneObject.ActiveSelf = true;
        button.Interactable = true;
        // Without this, a second call would leave the earlier action on the button and one click
        // would run both.
        button.Clicked.Clear();
        // A null action still shows a button that can be clicked, but the click does nothing.
        button.Clicked.Add(_ => action?.Invoke());
    }

    public void DisablePremiumButton() => _buyPremiumButton?.SceneObject.ActiveSelf = false;

    protected override void OnWake()
    {
        // Hidden on waking, so that ShowBuyButton and RarityByItem can turn on just what the
        // opener asks for.
        DisablePremiumButton();
        _rarityText?.SceneObject.ActiveSelf = false;
        _rarityBackground?.SceneObject.ActiveSelf = false;
    }

    private void Preview(SceneObject shown)
    {
        // The previous model goes first, or models would pile up in the scene with each new item.
        _previewed?.Destroy();
        _previewed = shown;
        _rtRawImageRenderer.SetDisplayObject(shown);
        Show(picture: false, preview: true);
    }

    private void Show(bool picture, bool preview)
    {
        _image.SceneObject.ActiveSelf = picture;
        _rtRawImageRenderer.SceneObject.ActiveSelf = preview;
    }
}
