using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Bramblemane.Protocol;

/// <summary>
/// Everything a game can ask its server: the record's name is the request's, and its fields are what travels. The server
/// turns away what breaks the limits written here; a text without one has at most <see cref="MostTextLength"/> characters.
/// </summary>
public abstract record Request
{
    public const int MostTextLength = 256;

    public const int MostQuantity = 25;

    private const string NamePattern = "[0-9]{1,9} [0-9]{1,9} [0-9]{1,9}";

    /// <param name="DisplayName">Where friends are only met, the name comes with the player.</param>
    /// <param name="Folder">Holds the profile that plays on this account.</param>
    /// <param name="LastFolder">Held it before, as the server said. The game has made sure that nobody plays on this account from there.</param>
    /// <param name="TimeDiff">The player's time zone: the answer tells which season it is there. Nobody asks where friends are only met.</param>
    public sealed record Login(
        [property: MinLength(32)] string DeviceKey,
        [property: RegularExpression(NamePattern)] string DisplayName = "",
        [property: MaxLength(32_767)] string Folder = "",
        [property: MaxLength(32_767)] string LastFolder = "",
        long? TimeDiff = null) : Request
    {
        /// <summary>Keeps the device's key out of logs.</summary>
        public override string ToString() => nameof(Login);
    }

    public sealed record GateKeeper([property: JsonPropertyName("version")] string Version) : Request;

    public sealed record GiftIsStored : Request;

    /// <summary>
    /// Makes the account what the player's save says. A game asks for it when its save belongs to an account that this server
    /// does not have, or no longer has in full.
    /// </summary>
    /// <param name="Purchases">How often each product was handed over.</param>
    /// <param name="Records">What only the server writes, as it last told the game.</param>
    /// <param name="IsWelcomed">False while the welcome gift still waits on the doorstep.</param>
    /// <param name="HoldsGift">Its money is among the balances all the same.</param>
    public sealed record RestoreAccount(
        [property: Range(0, int.MaxValue)] int Soft,
        [property: Range(0, int.MaxValue)] int Hard,
        [property: Range(0, int.MaxValue)] int Event,
        [property: MaxLength(5000)] ItemChange[] Items,
        [property: MaxLength(5000)] ItemChange[] Purchases,
        [property: Texts(20, 20_000)] IReadOnlyDictionary<string, string> Records,
        bool IsWelcomed = true,
        bool HoldsGift = false) : Request;

    public sealed record ServerTimeTicks : Request;

    public sealed record ServerTimeTicksLocal([property: JsonPropertyName("timeDiff")] long TimeDiff) : Request;

    /// <param name="Keys">Null asks for all.</param>
    public sealed record GetPlayerData(string[]? Keys = null, uint? IfChangedFromDataVersion = null) : Request;

    public sealed record GetPlayerReadOnlyData(string[]? Keys = null) : Request;

    public sealed record UpdatePlayerData([property: Texts(50, 300_000)] IReadOnlyDictionary<string, string> Data, uint DataVersion) : Request;

    public sealed record GetTitleData(string[]? Keys = null) : Request;

    public sealed record UpdateStatistics([property: MaxLength(100)] Statistic[] Statistics) : Request;

    public sealed record UpdateDisplayName([property: RegularExpression(NamePattern)] [property: Required] string DisplayName) : Request;

    public sealed record InitiateFileUpload([property: MaxLength(64)] string FileName) : Request;

    public sealed record FinalizeFileUpload(string FileName) : Request;

    public sealed record AbortFileUpload(string FileName) : Request;

    public sealed record GetFiles : Request;

    public sealed record CreateOrGetFriendPlayerId : Request;

    public sealed record AddFriend([property: JsonPropertyName("friendPlayerId")] [property: MaxLength(8)] string FriendPlayerId) : Request;

    public sealed record GetFriends : Request;

    public sealed record GetRealtimeToken(string ApplicationId) : Request;

    public sealed record GetNews([property: Range(1, 50)] int Count) : Request;

    public sealed record WriteTitleEvent(string Name, [property: Texts(30, 20_000)] IReadOnlyDictionary<string, string>? Tags = null) : Request;

    public sealed record WritePlayerEvent(string Name, [property: Texts(30, 20_000)] IReadOnlyDictionary<string, string>? Tags = null) : Request;

    public sealed record RegisterPush([property: MaxLength(1024)] string Token) : Request;

    public sealed record ReportTicket(
        [property: JsonPropertyName("name")] string Name,
        [property: JsonPropertyName("email")] [property: MaxLength(10_000)] string Email,
        [property: JsonPropertyName("subject")] [property: MaxLength(10_000)] string Subject,
        [property: JsonPropertyName("body")] [property: MaxLength(10_000)] string Body,
        [property: JsonPropertyName("helpWith")] string HelpWith,
        [property: JsonPropertyName("platform")] string Platform,
        [property: JsonPropertyName("version")] string Version) : Request;

    public sealed record GetContentAddress(string Path) : Request;

    public sealed record GetExperiments : Request;

    public sealed record GetCatalog(string CatalogVersion = "") : Request;

    public sealed record GetStore(string StoreId) : Request;

    public sealed record GetInventory : Request;

    /// <summary>For a hair dye, <c>DyedHair</c> is the item that the player then owns.</summary>
    public sealed record BuyItem(string ItemId, [property: Range(0, int.MaxValue)] int Price, string Currency, string StoreId = "", string DyedHair = "")
        : Request;

    /// <summary>Answers the cents that the player can spend at the purchase desk.</summary>
    public sealed record GetPocketMoney : Request;

    public sealed record BuyProduct(string ProductId) : Request;

    public sealed record StartPurchase(string ItemId, [property: Range(1, MostQuantity)] int Quantity) : Request;

    public sealed record PayForPurchase(string OrderId, string Currency, string Provider = "", int? ExpectedPrice = null) : Request;

    public sealed record ConfirmPurchase(string OrderId) : Request;

    public sealed record AddCurrency([property: JsonPropertyName("amount")] int Amount) : Request;

    public sealed record AddItems([property: JsonPropertyName("items")] [property: MaxLength(5000)] ItemChange[] Items) : Request;

    public sealed record SwapItemWithTicket(
        [property: JsonPropertyName("swap_from")] string From,
        [property: JsonPropertyName("swap_to")] string To,
        [property: JsonPropertyName("ticket_id")] string Ticket) : Request;

    public sealed record CollectRewardPackage([property: JsonPropertyName("package")] [property: MaxLength(1024)] string Package) : Request;

    public sealed record CollectDailyCurrency(
        [property: JsonPropertyName("userTime")] string UserTime = "",
        [property: JsonPropertyName("collectDouble")] [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] bool CollectDouble = false) : Request;

    public sealed record CollectOneTimeCurrency([property: JsonPropertyName("userTime")] string UserTime = "") : Request;

    public sealed record CollectKOVAAdCurrency : Request;

    public sealed record CanBuyAdventurePass([property: JsonPropertyName("passId")] string PassId) : Request;

    public sealed record CollectAdventurePassReward(
        [property: JsonPropertyName("passId")] string PassId,
        [property: JsonPropertyName("rewardId")] [property: Range(0, int.MaxValue)] int RewardId,
        [property: JsonPropertyName("free")] bool Free = false) : Request;

    public sealed record PurchaseAdventurePassLevel(
        [property: JsonPropertyName("passId")] string PassId,
        [property: JsonPropertyName("expectedPrice")] int ExpectedPrice) : Request;

    public sealed record PurchaseAdventurePassLevels(
        [property: JsonPropertyName("passId")] string PassId,
        [property: JsonPropertyName("expectedPrice")] int ExpectedPrice,
        [property: JsonPropertyName("levelsCompleted")] int LevelsCompleted = 0) : Request;

    public sealed record UseAdventurePassLevelToken : Request;

    public sealed record Statistic(string Name, int Value);

    /// <summary>Bounds a map from text to text, as player data and event tags are sent.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    public sealed class TextsAttribute(int mostEntries, int mostLength) : ValidationAttribute
    {
        public override bool IsValid(object? value) => value is not IReadOnlyDictionary<string, string?> texts
            || (texts.Count <= mostEntries && texts.All(text => text.Key.Length <= MostTextLength && text.Value?.Length <= mostLength));
    }
}
