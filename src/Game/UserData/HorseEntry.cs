namespace Bramblemane.Game;

/// <summary>One of the player's horses. There is one of these for each, for the whole run, so they are compared as objects.</summary>
public sealed class HorseEntry
{
    internal HorseEntry(HorsesModel.HorseData data, HorsesModel.HorseBredData? bred)
    {
        Data = data;
        Bred = bred is null ? null : new HorseBredEntry(bred);
    }

    public int Id => Data.Id;

    public string Name => Data.Name;

    /// <summary>The item it was bought or given as; empty without one.</summary>
    public string AssetId => Data.AssetId;

    public HorseModel HorseModel => Data.HorseModel;

    /// <summary>Only horses that were born here have this.</summary>
    public HorseBredEntry? Bred { get; }

    public AnimalSourceType Source =>
        Data.Source != AnimalSourceType.None ? Data.Source
        : Bred is not null ? AnimalSourceType.Bred
        : Data.IsBought ? AnimalSourceType.Bought
        : AnimalSourceType.Befriended;

    internal HorsesModel.HorseData Data { get; }
}

/// <summary>The birth of a horse.</summary>
public sealed class HorseBredEntry
{
    internal HorseBredEntry(HorsesModel.HorseBredData data) => Data = data;

    public HorseGenealogy Genealogy => Data.Genealogy!;

    public long CreationTimeTicks => Data.CreationTimeTicks;

    /// <summary>0 until the foal has been claimed.</summary>
    public long ClaimedTimeTicks => Data.ClaimedTimeTicks;

    internal HorsesModel.HorseBredData Data { get; }
}
