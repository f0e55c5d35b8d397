namespace Bramblemane.Game;

/// <summary>What every product of the store has: a name, a price, and the times and conditions of its sale.</summary>
public abstract class IAPItem(string id, string displayName, string description, uint price, string currencyCode, IAPItem.CustomData data, Harmony? harmony)
{
    public string Id => id;

    /// <summary>Cents for real money, else units of the currency.</summary>
    public float Price => price;

    public string CurrencyCode => currencyCode;

    public virtual string DisplayName => Localize(displayName);

    public virtual string Description => Localize(description);

    /// <summary>0 while it has not begun.</summary>
    public long StartTimeTicks { get; private set; }

    /// <summary>0 for what does not run out.</summary>
    public long EndTimeTicks { get; private set; }

    /// <summary>The track that <see cref="RequiredLevel"/> is counted on.</summary>
    public Harmony? Harmony => harmony;

    public bool IsFree => price == 0;

    public bool IsRealMoney => currencyCode == CurrencyCodes.RealMoney;

    public string ThumbnailPath => Data.ThumbnailPath;

    public int Value => Data.Value;

    public long StopDateTicks => Data.StopDate;

    public long UnlockDateTicks => Data.UnlockDate;

    public Version MinimumAppVersion => Version.TryParse(Data.MinimumAppVersion, out var version) ? version : new Version(0, 0, 0);

    public bool HasDataTimeFrame => Data.TimeFrame > 0;

    public bool HasTimeFrame => EndTimeTicks > 0;

    public string HarmonyId => Data.HarmonyId;

    public bool HasHarmonyLevelRequirement => RequiredLevel > 0;

    public int RequiredLevel => HarmonyId.Length == 0 ? 0 : Data.RequiredLevel;

    protected CustomData Data => data;

    public void SetStartTime(long ticks) => StartTimeTicks = ticks;

    public void SetEndTime(long ticks) => EndTimeTicks = ticks;

    /// <summary>The catalog names texts by key, so they follow the player's language.</summary>
    private static string Localize(string key) => LocalizationKey.TryParse(key, null, out var text) ? text.Text : key;

    /// <summary>What the catalog says of a product beside its price; times are ticks of the game's clock.</summary>
    public sealed record CustomData
    {
        public int Value { get; init; }

        public string ThumbnailPath { get; init; } = "";

        public long UnlockDate { get; init; }

        public long TimeFrame { get; init; }

        public long StopDate { get; init; }

        public int VisibilityPriority { get; init; }

        public bool HighlightOffer { get; init; }

        public int LayoutId { get; init; }

        public string HarmonyId { get; init; } = "";

        public int RequiredLevel { get; init; }

        public string MinimumAppVersion { get; init; } = "";
    }
}
