/*
 * Puts accessories on a horse in two kinds of category: those with one place, kept in the
 * inherited SlotMap, and those with several, kept in _multiAttachmentSlotMap. Setup fills both
 * maps from the model's HorseCustomizationParts and then dresses the horse from the local user's
 * record. While an item is being placed, ShowAssetGhosts empties the fitting places and fills them
 * with copies, UpdateAssetGhost switches their material, and HideAssetGhosts destroys them and
 * applies the record again.
 */
namespace Bramblemane.Game;

/// <summary>Dresses a horse in its accessories, and shows where one would go while it is still in the player's hand.</summary>
public sealed class HorseCustomization : CustomizerBehaviour
{
    private readonly Dictionary<Tag, Transform[]> _multiAttachmentSlotMap = [];
    /// <summary>
    /// Filled and emptied together with _accessoryGhostMaterials, so a category found here has an
    /// entry there too.
    /// </summary>
    private readonly Dictionary<Tag, SceneObject[]> _accessoryGhosts = [];
    private readonly Dictionary<Tag, Material?> _accessoryGhostMaterials = [];

    [Authored]
    private Material? _ghostMaterial = null;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    private HorseData? _horseData;

    /// <summary>
    /// The caller names the category, which decides between one place and several. The inherited
    /// overload with ignoreLinkedItems does nothing for a horse.
    /// </summary>
    public void SetItem(AssetDBEntryAsset asset, Tag category)
    {
        // Called only for its log entry; an item without the component is still put on.
        _ = RequireComponent(asset);
        if (_multiAttachmentSlotMap.TryGetValue(category, out var slots))
        {
            SwapMultipleSlots(asset.TemplateWorld, slots, category);
        }
        else
        {
            Swap(asset, asset.TemplateWorld, category);
        }
    }

    public void SwapMultipleSlots(Template? template, Transform[] slots, Tag tag)
    {
        // Returns before clearing, so a missing template leaves the worn pieces in place, whereas
        // Swap clears first.
        if (template is null)
        {
            return;
        }

        ClearTag(tag);
        foreach (var slot in slots)
        {
            template.Instantiate(slot);
        }
    }

    /// <summary>Where things can be dropped, by category.</summary>
    public Dictionary<Tag, Vector3[]> GetAvailableSlotPositions() =>
        SlotMap.Select(slot => (slot.Key, Positions: (Vector3[])[slot.Value.Position]))
            .Concat(_multiAttachmentSlotMap.Select(slots => (slots.Key, Positions: slots.Value.Select(slot => slot.Position).ToArray())))
            .ToDictionary(entry => entry.Key, entry => entry.Positions);

    /// <summary>Shows a see-through copy in every place that the accessory fits.</summary>
    public void ShowAssetGhosts(AssetDBEntryAsset asset)
    {
        if (RequireComponent(asset) is not { } component || asset.TemplateWorld is not { } template)
        {
            return;
        }

        // Earlier ghosts must go first: the Add calls below throw on a category that is already
        // there.
        HideAssetGhosts();
        foreach (var category in component.SlotCategories)
        {
            // A single place is wrapped in an array so that both kinds are handled alike; a
            // category this horse lacks gives an empty array and is skipped.
            var slots = SlotMap.TryGetValue(category, out var slot) ? [slot] : _multiAttachmentSlotMap.GetValueOrDefault(category, []);
            if (slots.Length == 0)
            {
                continue;
            }

            // Takes the worn piece off so that it does not overlap the ghost; HideAssetGhosts
            // applies the record again.
            ClearTag(category);
            SceneObject[] ghosts = [.. slots.Select(place => template.Instantiate(place))];
            _accessoryGhosts.Add(category, ghosts);
            // Must be read before UpdateAssetGhost replaces it. One ghost is enough, as all are
            // copies of the same template, and the length check above ensures there is one.
            _accessoryGhostMaterials.Add(category, ghosts[0].GetInChildren<Renderer>()?.SharedMaterial);
            UpdateAssetGhost(category, highlight: false);
        }
    }

    /// <summary>The place under the finger shows how it will really look.</summary>
    public void UpdateAssetGhost(Tag? category, bool highlight)
    {
        if (category is not null && _accessoryGhosts.TryGetValue(category, out var ghosts))
        {
            var material = highlight ? _accessoryGhostMaterials[category] : _ghostMaterial;
            Array.ForEach(ghosts, ghost => ghost.GetInChildren<Renderer>()?.SharedMaterial = material);
        }
    }

    /// <summary>What the ghosts stood in for is put on again.</summary>
    public void HideAssetGhosts()
    {
        // Without ghosts nothing was taken off, so nothing has to be applied again.
        if (_accessoryGhosts.Count == 0)
        {
            return;
        }

        foreach (var ghost in _accessoryGhosts.Values.SelectMany(ghosts => ghosts))
        {
            ghost.Destroy();
        }

        _accessoryGhosts.Clear();
        _accessoryGhostMaterials.Clear();
        ApplyCustomizations();
    }

    /// <summary>
    /// Categories with several places are not in SlotMap, so the base loop alone would leave their
    /// pieces on.
    /// </summary>
    public override void Clear()
    {
        foreach (var category in _multiAttachmentSlotMap.Keys)
        {
            ClearTag(category);
        }

        base.Clear();
    }

    /// <summary>
    /// The base method would log a missing slot for a category with several places, so those are
    /// handled here and AssetMap is not touched for them.
    /// </summary>
    public override void ClearTag(Tag tag)
    {
        if (_multiAttachmentSlotMap.TryGetValue(tag, out var slots))
        {
            Array.ForEach(slots, ClearTransform);
        }
        else
        {
            base.ClearTag(tag);
        }
    }

    protected override void Setup()
    {
        // Comes first, because AddSlots reads the breed from it and ApplyCustomizations the entry.
        _horseData = Get<HorseData>();
        if (SceneObject.GetInChildren<HorseCustomizationParts>() is { } parts)
        {
            AddSlots(parts);
        }
        else
        {
            Log.OE(this, "Horse does not have any customization body parts!");
        }

        ResetAll();
    }

    protected override void ApplyCustomizations()
    {
        // Without an entry nothing is put on, and after a ResetAll the horse stays bare.
        if (_horseData?.Data?.Entry is { } entry)
        {
            _userManager.LocalUser.HorseCustomization.ApplyCustomizations(this, entry);
        }
    }

    private static AssetDBHorseCustomizationComponent? RequireComponent(AssetDBEntryAsset asset)
    {
        var component = asset.GetComponent<AssetDBHorseCustomizationComponent>();
        if (component is null)
        {
            Log.OE(asset, "Item", asset.HumanName, "does not have component", nameof(AssetDBHorseCustomizationComponent));
        }

        return component;
    }

    private void AddSlots(HorseCustomizationParts parts)
    {
        AddSlot(TagType.HORSEITEMS___HORSETAILROOT, parts.TailRoot);
        AddSlots(TagType.HORSEITEMS___HORSEMANEDECOR, parts.ManeDecor);
        // An alpaca takes only tail root and mane decor; its other categories stay unknown, so no
        // ghosts appear for them. Missing horse data counts as not an alpaca.
        if (_horseData?.Data?.Breed.SpeciesType == SpeciesType.Alpaca)
        {
            return;
        }

        AddSlot(TagType.HORSEITEMS___HORSEHEADTOP, parts.HeadTop);
        AddSlot(TagType.HORSEITEMS___HORSEHEADLEFTSIDE, parts.HeadLeftSide);
        AddSlot(TagType.HORSEITEMS___HORSEHEADRIGHTSIDE, parts.HeadRightSide);
        AddSlot(TagType.HORSEITEMS___HORSEMOUTH, parts.Mouth);
        AddSlots(TagType.HORSEITEMS___HORSEHOOVES, parts.Hooves);
        AddSlots(TagType.HORSEITEMS___TAILDECOR, parts.TailDecor);
    }

    private void AddSlot(TagType category, Transform? slot)
    {
        // An unset place leaves its category out of SlotMap. Add throws if a category is
        // registered twice.
        if (slot is not null)
        {
            SlotMap.Add(_databaseManager.Tags.GetTag(category), slot);
        }
    }

    private void AddSlots(TagType category, Transform[] slots) => _multiAttachmentSlotMap.Add(_databaseManager.Tags.GetTag(category), slots);
}
