namespace Bramblemane.Game;

/// <summary>Puts items on a model, each in the place that its category names.</summary>
public abstract class CustomizerBehaviour : Component
{
    /// <summary>The one place of each category.</summary>
    protected Dictionary<Tag, Transform> SlotMap { get; } = [];

    /// <summary>Categories that empty several places at once.</summary>
    protected Dictionary<Tag, Transform[]> MultiClearSlotMap { get; } = [];

    /// <summary>Where things go instead that do not bend with the body.</summary>
    protected Dictionary<Transform, Transform> AttachmentSlotMap { get; } = [];

    /// <summary>What is worn now.</summary>
    protected Dictionary<Tag, AssetDBEntryAsset> AssetMap { get; } = [];

    public virtual void SetItem(AssetDBEntryAsset asset, bool ignoreLinkedItems)
    {
    }

    public bool HasSlot(Tag? category) => category is not null && SlotMap.ContainsKey(category);

    /// <summary>Takes everything off and puts on again what belongs there.</summary>
    public void ResetAll()
    {
        Clear();
        ApplyCustomizations();
    }

    public virtual void Clear()
    {
        foreach (var category in SlotMap.Keys)
        {
            ClearTag(category);
        }
    }

    public virtual void ClearTag(Tag tag)
    {
        AssetMap.Remove(tag);
        var slot = SlotMap.GetValueOrDefault(tag);
        if (slot is null)
        {
            Log.OE(tag, "A slot could not be found or is unassigned for", tag.Name);
        }

        if (MultiClearSlotMap.TryGetValue(tag, out var slots))
        {
            Array.ForEach(slots, ClearTransform);
        }
        else if (slot is not null)
        {
            ClearTransform(slot);
        }
    }

    /// <summary>Answers the new piece, or null when there is no place or nothing to put there.</summary>
    public SceneObject? Swap(AssetDBEntryAsset asset, Template? template, Tag category)
    {
        ClearTag(category);
        AssetMap[category] = asset;
        if (!SlotMap.TryGetValue(category, out var slot))
        {
            Log.OE(asset, "A slot could not be found for", asset.HumanName);
            return null;
        }

        var worn = template?.Instantiate(TryGetSlotForNonSkinnedMesh(slot, template));
        if (worn?.GetInChildren<SkinnedRenderer>() is { Pose: null } garment && worn.IsActive)
        {
            Log.OE(garment, "Must be attached to a rig with RigInfo component.", garment.SceneObject.Path);
        }

        return worn;
    }

    protected virtual void Setup() => ResetAll();

    protected virtual void ApplyCustomizations()
    {
    }

    /// <summary>Gives a category a second place, for its stiff pieces; clearing the category empties both.</summary>
    protected void AddAttachmentSlot(Tag category, Transform attachment)
    {
        MultiClearSlotMap[category] = [SlotMap[category], attachment];
        AttachmentSlotMap[SlotMap[category]] = attachment;
    }

    protected static void ClearTransform(Transform slot)
    {
        for (var index = slot.Children.Count - 1; index >= 0; index--)
        {
            slot.Children[index].SceneObject.Destroy();
        }
    }

    /// <summary>Skinned pieces bend with the body wherever they hang; stiff ones need a place that moves.</summary>
    protected Transform TryGetSlotForNonSkinnedMesh(Transform slot, Template template) =>
        AttachmentSlotMap.TryGetValue(slot, out var attachment) && template.Pattern.GetInChildren<SkinnedRenderer>(inactiveToo: true) is null ? attachment : slot;

    protected override void OnWake()
    {
        Setup();
    }
}
