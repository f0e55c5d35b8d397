namespace Bramblemane.Game;

/// <summary>A treat thief that waits where it is put.</summary>
public sealed class StaticTreatThiefAsset : IdentifiedAsset
{
    public Template? Template;
}

/// <summary>The thieves that may wait in the world, and the one that stands for nobody.</summary>
public sealed class TreatThiefDB : DataAsset
{
    [Required]
    public StaticTreatThiefAsset? NothingObject;

    public List<StaticTreatThiefAsset> TreatThieves = [];

    public bool IsNothingObject(string id) => NothingObject?.Id == id;

    public StaticTreatThiefAsset? Get(string id) =>
        IsNothingObject(id) ? NothingObject : TreatThieves.Find(thief => thief.Id == id);
}
