/*
 * On start it looks up the widgets below it type by type and fills each from the sample data. The
 * number passed along counts from 0 within one type and picks the entry to show.
 */
namespace Bramblemane.Game;

/// <summary>Gives the small parts of screens below it something to show.</summary>
[OnRectangle]
public sealed class GalleryWidgets : Component
{
    [Required]
    public AssetDBEntryAsset[] Items = [];

    [Required]
    public ItemCategoryAsset? Categories;

    public QuestType[] QuestTypes = [];

    protected override void OnStart()
    {
        // Items needs at least as many entries as there are cells; the amounts run 0, 4, 8 and so
        // on.
        Each<UIItemController>((cell, number) => cell.Setup(Items[number], 4 * number));
        Each<UISelectableItem>((frame, number) =>
        {
            frame.Enable(number != 2);
            frame.Select(number == 0, animate: false);
            frame.Marked = number == 1;
        });
        Each<UIItemDescriptor>((descriptor, _) => descriptor.Show(Items[0]));
        Each<RarityTextBackground>((tag, number) => tag.SetupRarity(ItemRarityType.Common + number));
        Each<UICategoryController>((category, number) => category.Setup(Categories!.Order[number]));
        Each<QuestItemIndicator>((indicator, number) => indicator.SetState(QuestTypes[number]));
        Each<UISlider>((slider, _) =>
        {
            // Subscribed before the value is set, so that a change raised by setting it can
            // already reach the label.
            slider.OnValueChanged += value => slider.SceneObject.RequireInChildren<Label>().Text = $"{value}";
            slider.Value = 4;
        });
    }

    private void Each<T>(Action<T, int> fill)
        where T : Component
    {
        // The array fixes the list before any part is filled, so filling may change the children.
        foreach (var (number, part) in SceneObject.GetAllInChildren<T>(inactiveToo: true).Index().ToArray())
        {
            fill(part, number);
        }
    }
}
