/*
 * Gives a passer-by a random look. Setup copies the authored slots into SlotMap, adds the second
 * place for stiff hair and lets the base class reset everything, which ends in
 * ApplyCustomizations. That picks a body, one of the heads belonging to it, and then one item for
 * each category in ChosenByChance. Each pick goes through SetItem, which finds the category and
 * hands over to Swap.
 */
namespace Bramblemane.Game;

/// <summary>Dresses a passer-by in whatever riders can wear, by chance.</summary>
public sealed class NPCGhostCustomization : CustomizerBehaviour, IChecksContent
{
    /// <summary>
    /// The heads of body b are at b * 4 to b * 4 + 3, so body 2 takes one of heads 8 to 11.
    /// </summary>
    private const int HeadsPerBody = 4;

    private static readonly TagType[] ChosenByChance =
        [TagType.BODYPARTS___EYES, TagType.CLOTHES___SHIRT, TagType.CLOTHES___PANTS, TagType.CLOTHES___SHOES, TagType.HAIR];

    /// <summary>Where each kind of clothes hangs.</summary>
    [Authored]
    private Dictionary<Tag, Transform> _slots = [];

    /// <summary>Where hair hangs that does not bend.</summary>
    [Authored]
    private Transform? _slotHairAttachment;

    [Authored]
    private AssetDBEntryAsset[] _partsBody = [];

    /// <summary>Those of the first body, then those of the next.</summary>
    [Authored]
    private AssetDBEntryAsset[] _partsHead = [];

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    /// <summary>Linked items are never put on.</summary>
    public override void SetItem(AssetDBEntryAsset asset, bool ignoreLinkedItems)
    {
        // An item without the component or without a category is logged and not put on.
        if (asset.GetComponent<AssetDBCustomizationComponent>() is not { SlotCategory: { } category })
        {
            Log.OE(asset, "Item", asset.HumanName, "does not have component", nameof(AssetDBCustomizationComponent));
        }
        else if (category == _databaseManager.Tags.GetTag(TagType.PET))
        {
            Log.OE(this, "Pet is not supported.");
        }
        else
        {
            Swap(asset, asset.TemplateWorld, category);
        }
    }

    public void CheckContent(Action<string, string> report)
    {
        // Three bodies need exactly twelve heads; with fewer, the index computed in
        // ApplyCustomizations could run past the end.
        if (_partsHead.Length != _partsBody.Length * HeadsPerBody)
        {
            report("partsHead", $"must name {HeadsPerBody} heads for each body");
        }
    }

    protected override void Setup()
    {
        // Has to precede AddAttachmentSlot, which looks up the hair slot in SlotMap and throws if
        // it is absent.
        foreach (var (category, slot) in _slots)
        {
            SlotMap[category] = slot;
        }

        if (_slotHairAttachment is { } attachment)
        {
            AddAttachmentSlot(_databaseManager.Tags.GetTag(TagType.HAIR), attachment);
        }

        // Comes last, since it dresses the character at once and needs all the slots.
        base.Setup();
    }

    protected override void ApplyCustomizations()
    {
        if (_partsBody.Length > 0)
        {
            var body = Chance.Source.Next(_partsBody.Length);
            SetItem(_partsBody[body], ignoreLinkedItems: true);
            SetItem(_partsHead[(body * HeadsPerBody) + Chance.Source.Next(HeadsPerBody)], ignoreLinkedItems: true);
        }

        foreach (var category in ChosenByChance.Select(_databaseManager.Tags.GetTag))
        {
            var items = _assetDBManager.GetManyByFilter<AssetDBCustomizationComponent>((_, worn) => worn.SlotCategory == category);
            // A category for which the database has no item is left empty.
            if (items.Length > 0)
            {
                SetItem(items[Chance.Source.Next(items.Length)], ignoreLinkedItems: true);
            }
        }
    }
}
