namespace Bramblemane.Game;

/// <summary>Puts items on a model, each in the place that its category names.</summary>
public abstract class CustomizerBehaviour : Component
{
    public virtual void SetItem(AssetDBEntryAsset asset, bool ignoreLinkedItems)
    {
    }

    public virtual void ClearTag(Tag tag)
    {
    }
}
