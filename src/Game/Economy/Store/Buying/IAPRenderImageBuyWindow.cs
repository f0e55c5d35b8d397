/*
 * Builds a model for the product and hands it to the view's renderer, or falls back to the flat
 * picture. Subclasses call ShowHorse or ShowItem from their SetupImage. CreatePreview decides
 * which model suits an item, and null from it means that there is none.
 */
namespace Bramblemane.Game;

/// <summary>A buy window that shows its product in three dimensions, for the player to turn.</summary>
public abstract class IAPRenderImageBuyWindow : IAPBuyWindow
{
    private const float RiderYaw = 180;
    private const float AnimalYaw = 130;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    protected void ShowHorse(HorseDataInstance horse) => ShowObject(CreateHorse(horse));

    /// <summary>Clothes are shown on the rider and tack on the player's horse; an item without a model shows its picture.</summary>
    protected void ShowItem(AssetDBEntryAsset item)
    {
        if (CreatePreview(item) is { } preview)
        {
            ShowObject(preview);
        }
        else
        {
            View.DisplayImage.LoadIcon(item);
        }
    }

    private void ShowObject(SceneObject shown)
    {
        // The flat image is switched off first, so picture and model are not shown together.
        View.DisplayImage.Enabled = false;
        View.Renderer.SceneObject.ActiveSelf = true;
        View.Renderer.SetDisplayObject(shown);
    }

    private SceneObject CreateHorse(HorseDataInstance horse) => _horseFactoryManager.CreateDisplayHorse(horse, Vector3.Zero, Turn.Yaw(AnimalYaw), null);

    /// <summary>
    /// The first match wins, from the most specific kind to the general template. An item with a
    /// mount component is shown as a horse even if it also has a picture template.
    /// </summary>
    private SceneObject? CreatePreview(AssetDBEntryAsset item)
    {
        if (item.GetComponent<AssetDBIAPMountComponent>() is { } mount)
        {
            return CreateHorse(mount.HorseData);
        }

        if (_companionManager.GetBreedBy(item)?.DisplayTemplate is { } pet)
        {
            return pet.Instantiate(Vector3.Zero, Turn.Yaw(AnimalYaw));
        }

        if (item.GetComponent<AssetDBCustomizationComponent>() is not null)
        {
            var rider = View.TemplatePlayer.Instantiate(Vector3.Zero, Turn.Yaw(RiderYaw));
            // The item is put on a fresh copy of the template player, so the preview does not
            // touch the player's own character.
            rider.RequireInChildren<PlayerCustomization>().SetItemWithReactionAnimation(item);
            return rider;
        }

        // Tack needs an active horse to be shown on. Without one the item falls through to its own
        // template below.
        if (item.GetComponent<AssetDBHorseCustomizationComponent>() is { } tack && UserManager.LocalUser.Horses.Active is { } own)
        {
            var horse = CreateHorse(_horseManager.GenerateHorseDataInstance(own));
            // Tack may list several categories, and the last one decides where it is put. The list
            // must not be empty.
            horse.RequireInChildren<HorseCustomization>().SetItem(item, tack.Categories[^1]);
            return horse;
        }

        // Without a picture description or template, shape is null. The assignment below is then
        // skipped together with its right side, and ShowItem falls back to the icon.
        var shape = item.PictureDescription?.GetTemplate();
        shape?.Transform.LocalRotation = Turn.FromDegrees(item.PictureDescription!.Rotation);
        return shape;
    }
}
