namespace Bramblemane.Game;

/// <summary>How urgent one kind of window or scene is when several wait for a free screen.</summary>
public sealed class SequenceOrderAsset : DataAsset
{
    /// <summary>The lower one goes first.</summary>
    public int Priority = 100;
}

/// <summary>All kinds of waiting windows and scenes; the place of one is its <see cref="SequenceOrderType"/>.</summary>
public sealed class SequenceOrderDBAsset : AssetCollectionAsset<SequenceOrderAsset>
{
    public SequenceOrderAsset GetByType(SequenceOrderType type) => DB[(int)type];

    protected override void Check(ContentCheck check) => CheckEnum<SequenceOrderType>(check);
}
