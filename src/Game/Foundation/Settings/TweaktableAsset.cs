namespace Bramblemane.Game;

/// <summary>The designers' weighted tables: what turns up where, and what thieves make of which bait.</summary>
public sealed class TweaktableAsset : DataAsset
{
    /// <summary>
    /// The first row of a draw comes up once too often in the sum of all weights, which only large weights hide.
    /// </summary>
    private const int LeastWeight = 50;

    public DataGroundLootSpawns1[] GroundLootSpawnsSpringFields = [];

    public DataContainerLootSpawns1[] ContainerLootSpawnsSpringFields = [];

    public DataLootContainers1[] LootContainersSpringfields = [];

    public DataTrapSpawns1[] TrapSpawnsSpringFields = [];

    public DataAnimalSpawns1[] AnimalSpawnsSpringFields = [];

    public DataStaticTreatThivesSpawns1[] StaticTreatThivesSpawnsSpringFields = [];

    public DataTreatThivesPreferences1[] TreatThivesPreferences = [];

    /// <summary>Tables of loot are pasted from sheets, whose spare lines have no name.</summary>
    public void OnPostDownload()
    {
        GroundLootSpawnsSpringFields = Array.FindAll(GroundLootSpawnsSpringFields, row => row.Name.Length > 0);
        ContainerLootSpawnsSpringFields = Array.FindAll(ContainerLootSpawnsSpringFields, row => row.Name.Length > 0);
    }

    protected override void OnLoaded() => OnPostDownload();

    protected override void Check(ContentCheck check)
    {
        CheckRows(
            check,
            nameof(StaticTreatThivesSpawnsSpringFields),
            StaticTreatThivesSpawnsSpringFields,
            "listed thief",
            id => Assets.AllOf<TreatThiefDB>().Any(thieves => thieves.Get(id) is not null));
        CheckRows(
            check,
            nameof(TreatThivesPreferences),
            TreatThivesPreferences,
            "item",
            id => Assets.AllOf<AssetDBEntryAsset>().Any(item => item.Id == id));
    }

    private static void CheckRows(ContentCheck check, string table, Row[] rows, string wanted, Func<string, bool> isWanted)
    {
        foreach (var row in rows)
        {
            check.Require(isWanted(row.Id), table, $"{row.Asset?.Name} is no {wanted}");
            check.Require(row.Weight is <= 0 or >= LeastWeight, table, $"{row.Asset?.Name} must weigh {LeastWeight} or more");
        }
    }

    public abstract class Row
    {
        /// <summary>The designers' own label.</summary>
        public string Name = "";

        /// <summary>An item, or something that spawns.</summary>
        public IdentifiedAsset? Asset;

        /// <summary>Nothing and less take the row out.</summary>
        public int Weight;

        /// <summary>The one harmony level it holds for; 0 for every level.</summary>
        public int Level;

        public string Id => Asset?.Id ?? "";
    }

    public abstract class LootRow : Row
    {
        /// <summary>Spawners say which table they draw from.</summary>
        public int LootTable;
    }

    public abstract class CreatureRow : Row
    {
        /// <summary>Spawners and thieves say which table they draw from.</summary>
        public int Table;
    }

    public sealed class DataGroundLootSpawns1 : LootRow;

    public sealed class DataContainerLootSpawns1 : LootRow;

    public sealed class DataLootContainers1 : LootRow
    {
        public int LootMin;
        public int LootMax;
        public int LevelMin;
        public int LevelMax;
        public int SoftCurrencyMin;
        public int SoftCurrencyMax;
    }

    public sealed class DataTrapSpawns1 : LootRow;

    public sealed class DataAnimalSpawns1 : CreatureRow;

    public sealed class DataStaticTreatThivesSpawns1 : CreatureRow;

    public sealed class DataTreatThivesPreferences1 : CreatureRow;
}
