namespace Bramblemane.Game;

/// <summary>How likely which thief waits somewhere, and what thieves make of which bait.</summary>
public sealed class TweaktableAsset : DataAsset
{
    public Row[] StaticTreatThivesSpawnsSpringFields = [];

    public Row[] TreatThivesPreferences = [];

    public sealed class Row
    {
        /// <summary>An item, or something that spawns.</summary>
        [Required]
        public IdentifiedAsset? Asset;

        /// <summary>Nothing and less take the row out.</summary>
        public int Weight;

        /// <summary>The one harmony level it holds for; 0 for every level.</summary>
        public int Level;

        /// <summary>Spawners and thieves say which table they draw from.</summary>
        public int Table;

        public string Id => Asset?.Id ?? "";
    }
}
