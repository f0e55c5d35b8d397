namespace Bramblemane.Game;

// The game learns all of this from its server, which reads the same entries. The classes stand here so that the
// content check knows their fields.

/// <summary>Something sold or given that is no plain item: packs, offers, gifts, dyes.</summary>
public sealed class CatalogProduct : DataAsset
{
    /// <summary>What the catalog calls it; an <see cref="Item"/> lends its own id instead.</summary>
    public string Id = "";
    public AssetDBEntryAsset? Item;

    [Required]
    public string Class = "";
    public LocalizationKey? Title;
    public LocalizationKey? Description;

    /// <summary>It is on sale while this runs, and anew each time it comes back.</summary>
    public HappeningAsset? Happening;

    /// <summary>It is on sale during every season of this kind.</summary>
    public PassSeason? Season;

    /// <summary>Prices by currency code; real money in cents.</summary>
    public Dictionary<string, int> Prices = [];
    public ContentNode? Data;
    public ServerBundle? Gives;

    protected override void Check(ContentCheck check)
    {
        check.Require(Id.Length > 0 || Item is not null, nameof(Id), "needs an id or an item");
        check.Require(Prices.Keys.All(ServerBundle.IsPriceCode), nameof(Prices), "prices are in CC, GC, E2 or RM");
        check.Require(Happening is null || Season is null, nameof(Season), "an offer follows a happening or a season, not both");
        if (Data?["thumbnailPath"] is { } picture)
        {
            ServerBundle.CheckPicture(check, nameof(Data), picture.Text);
        }

        Gives?.Check(check, nameof(Gives));
    }
}

/// <summary>Currencies by their codes, and items by their names.</summary>
public sealed class ServerBundle : IReadsContent
{
    public Dictionary<string, int> Currencies = [];
    public Dictionary<AssetDBEntryAsset, int> Items = [];
    public int ChestLevel;

    public static bool IsPriceCode(string code) =>
        code is CurrencyCodes.Soft or CurrencyCodes.Hard or CurrencyCodes.Event or CurrencyCodes.RealMoney;

    public static void CheckPicture(ContentCheck check, string field, string path) =>
        check.Require(File.Exists(Path.Combine(Assets.Folder, "downloads", path)), field, $"there is no picture \"downloads/{path}\"");

    public void ReadContent(ContentNode node, ContentReader reader)
    {
        foreach (var (field, value) in node.Fields)
        {
            switch (field)
            {
                case "items":
                    Items = reader.Read<Dictionary<AssetDBEntryAsset, int>>(value, field) ?? [];
                    break;
                case "chestLevel":
                    ChestLevel = reader.Read<int>(value, field);
                    break;
                default:
                    Currencies[field] = reader.Read<int>(value, field);
                    break;
            }
        }
    }

    public void Check(ContentCheck check, string field)
    {
        check.Require(Currencies.Keys.All(code => code != CurrencyCodes.RealMoney && IsPriceCode(code)), field, "gives CC, GC, E2 and items");
        check.Require(Currencies.Count + Items.Count > 0, field, "is empty and could never be collected");
    }
}

/// <summary>A shop whose shelf the server fills.</summary>
public sealed class BackendStore : DataAsset
{
    [Required]
    public string Id = "";
    public BackendStoreOffer[] Offers = [];

    protected override void Check(ContentCheck check) => check.Require(
        Offers.All(offer => offer.Product is not null ^ offer.Item is not null), nameof(Offers), "an offer is either a product or an item");
}

public sealed class BackendStoreOffer
{
    public CatalogProduct? Product;
    public AssetDBEntryAsset? Item;

    /// <summary>Stand above the prices of the catalog.</summary>
    public Dictionary<string, int> Prices = [];
    public ContentNode? Data;

    /// <summary>Shown only to players who have reached <see cref="Level"/> on this track.</summary>
    public Harmony? Harmony;
    public int Level;

    /// <summary>Sold only during the season that follows one of this kind.</summary>
    public PassSeason? AfterSeason;
}

/// <summary>One kind of season of the adventure pass. The kinds follow each other for ever.</summary>
public sealed class PassSeason : DataAsset
{
    [Required]
    public LocalizationKey? Title;

    [Required]
    public LocalizationKey? Description;
    public string Thumbnail = "";
    public int Days = 28;
    public int EndingNoticeDays = 5;
    public int PricePerLevel;
    public PassSeasonLevel[] Levels = [];

    protected override void Check(ContentCheck check)
    {
        check.Require(Levels.Length > 0, nameof(Levels), "a season has levels");
        check.Require(Days == Assets.AllOf<PassSeason>().First().Days, nameof(Days), "all seasons last equally long");
        foreach (var level in Levels)
        {
            level.Free.Check(check, nameof(Levels));
            level.Premium.Check(check, nameof(Levels));
            check.Require(!level.Free.Items.Keys.Concat(level.Premium.Items.Keys).Any(IsAnimal),
                nameof(Levels), "a season gives no animals: they could be lost");
        }

        check.Require(Levels is not [.., { Premium: { Items.Count: 0 } or { ChestLevel: > 0 } }],
            nameof(Levels), "the last premium reward is an item to show");
        ServerBundle.CheckPicture(check, nameof(Thumbnail), Thumbnail);
    }

    /// <summary>The server counts purchases, but not claims, for a game that ends before it has made the animal.</summary>
    private static bool IsAnimal(AssetDBEntryAsset item) =>
        item.GetComponent<AssetDBIAPMountComponent>() is not null || Assets.All.OfType<CompanionBreed>().Any(breed => breed.CustomizationAsset == item);
}

public sealed class PassSeasonLevel
{
    public int Points;
    public ServerBundle Free = new();
    public ServerBundle Premium = new();
}

/// <summary>Days on which friendship and harmony grow faster, again and again; 100 is the usual speed.</summary>
public sealed class RepeatingBoost : DataAsset
{
    [Required]
    public LocalizationKey? Title;

    [Required]
    public LocalizationKey? Body;

    public DateTime FirstDay;
    public int EveryDays = 14;
    public int Days = 2;
    public int Harmony = 100;
    public int Friendship = 100;

    protected override void Check(ContentCheck check)
    {
        check.Require(Harmony > 0 && Friendship > 0, nameof(Harmony), "a factor of 0 would take all points away");
        check.Require(Assets.AllOf<RepeatingBoost>().First() == this, "", "there can be only one boost");
    }
}

public sealed class NewsArticle : DataAsset
{
    [Required]
    public string Title = "";

    [Required]
    public string Body = "";

    public DateTime Date;

    /// <summary>The article is news again after so many days.</summary>
    public int EveryDays;

    protected override void Check(ContentCheck check) => check.Require(EveryDays > 0, nameof(EveryDays), "must be at least 1");
}

/// <summary>A switch or setting that every game reads at its login.</summary>
public sealed class TitleText : DataAsset
{
    [Required]
    public string Key = "";
    public string Text = "";
}

/// <summary>What a new player starts with, and finds on the doorstep.</summary>
public sealed class NewAccount : DataAsset
{
    public Dictionary<string, int> Balances = [];
    public WelcomeGift? Gift;

    [Required]
    public PocketMoneyTerms PocketMoney = null!;

    protected override void Check(ContentCheck check) =>
        check.Require(Assets.AllOf<NewAccount>().First() == this, "", "all new players start alike");

    /// <summary>What comes every week to be spent at the purchase desk, and how much of it can be saved up, in cents.</summary>
    public sealed class PocketMoneyTerms
    {
        public int Weekly;
        public int Most;
    }

    public sealed class WelcomeGift
    {
        public string Message = "";
        public int Soft;
        public int Hard;
        public AssetDBEntryAsset[] Items = [];
    }
}
