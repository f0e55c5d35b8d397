/*
 * Shows one entry as a text, a picture and a mark for new ones. Setup either wires the tap to the
 * caller's action, passing this tile along so that the caller can change it, or turns the tile
 * into an outline with its button off.
 */
namespace Bramblemane.Game;

/// <summary>One entry of the collection book.</summary>
[OnRectangle]
public sealed class CollectionBookTile : Component
{
    [Sibling]
    private Button _button = null!;

    [Authored]
    [Required]
    private Image _image = null!;

    [Authored]
    [Required]
    private Label _text = null!;

    [Authored]
    [Required]
    private SceneObject _new = null!;

    [Authored]
    [Required]
    private ImageMaterial _silhouette = null!;

    [Authored]
    [Required]
    private Sprite _unknownBacking = null!;

    /// <summary>
    /// Read from the material, which Setup sets only when there is no tap action.
    /// </summary>
    public bool IsSilhouette => _image.Material is not null;

    public string Text => _text.Text;

    public bool IsNew
    {
        get => _new.ActiveSelf;
        set => _new.ActiveSelf = value;
    }

    /// <summary>An entry that cannot be opened shows only its outline.</summary>
    public void Setup(string text, Action<Image> showPicture, Action<CollectionBookTile>? onTap)
    {
        _text.Text = text;
        showPicture(_image);
        if (onTap is null)
        {
            (_image.Material, _button.Enabled, Require<Image>().Sprite) = (_silhouette, false, _unknownBacking);
            return;
        }

        // Each call adds another handler, so a tile is set up once, just after it is instantiated.
        _button.Clicked.Add(_ => onTap(this));
    }
}
