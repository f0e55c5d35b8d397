/*
 * Writes an item's name and description into two labels and switches its own element on. Hide
 * empties the labels and switches it off, which is also how it wakes.
 */
namespace Bramblemane.Game;

/// <summary>Describes an item in words.</summary>
[OnRectangle]
public sealed class UIItemDescriptor : Component
{
    [Required]
    [Authored]
    private Label _header = null!;

    [Required]
    [Authored]
    private Label _description = null!;

    public void Show(AssetDBEntryAsset item)
    {
        (_header.Text, _description.Text) = (item.HumanName, item.HumanDescription);
        SceneObject.ActiveSelf = true;
    }

    public void Hide()
    {
        (_header.Text, _description.Text) = ("", "");
        SceneObject.ActiveSelf = false;
    }

    protected override void OnWake() => Hide();
}
