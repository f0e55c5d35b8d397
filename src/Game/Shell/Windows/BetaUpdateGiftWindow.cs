/*
 * Shows a gift of two currencies and at most one item, and books it to the local user while doing
 * so. Setup fills the labels, adds the currency unless it is already credited, and looks up the
 * item; Show then displays the item and, if it is a pet with a known breed, adds it as a
 * companion. Opening the window alone gives nothing: the gift is handed over by Setup, not by
 * Close.
 */
namespace Bramblemane.Game;

/// <summary>Hands over what a player found on the doorstep.</summary>
public sealed class BetaUpdateGiftWindow : Window
{
    /// <summary>Some animals come with a name.</summary>
    private static readonly Dictionary<string, string> CompanionNames = new()
    {
        ["77772ef8-ff35-4683-b73a-eaec030a1b05"] = "Bertrude",
    };

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Required]
    [Authored]
    private Label _textMessage = null!;

    [Required]
    [Authored]
    private Label _textHardCurrency = null!;

    [Required]
    [Authored]
    private Label _textSoftCurrency = null!;

    [Required]
    [Authored]
    private Label _textItem = null!;

    [Required]
    [Authored]
    private Image _imageItem = null!;

    /// <summary>The player owns all this from here on; call it once for each gift.</summary>
    public void Setup(string message, int hardCurrency, int softCurrency, IReadOnlyList<string> itemIds, bool isCredited = false)
    {
        // An empty message leaves the label's text as it is.
        if (message.Length > 0)
        {
            _textMessage.Text = TextSource.Translate(message);
        }

        _textHardCurrency.Text = $"+{hardCurrency}";
        _textSoftCurrency.Text = $"+{softCurrency}";
        // Skips only the currency; a pet is still added by Show.
        if (!isCredited)
        {
            var currency = _userManager.LocalUser.Currency;
            // UpdateHard and UpdateSoft are passed the new total, not the difference: 40 owned and
            // 10 given make 50, and a second Setup would make 60.
            currency.UpdateHard(currency.Hard + hardCurrency);
            currency.UpdateSoft(currency.Soft + softCurrency);
        }

        // Only the first id counts. An empty list or an id without an entry gives null, which
        // hides both the item's name and its picture.
        var item = itemIds.Count > 0 ? _assetDBManager.GetById(itemIds[0]) : null;
        _textItem.SceneObject.ActiveSelf = item is not null;
        _imageItem.SceneObject.ActiveSelf = item is not null;
        if (item is not null)
        {
            Show(item);
        }
    }

    public override void Initialize()
    {
    }

    public override void Close()
    {
        AnalyticsHelper.Event(AnalyticsConstants.Events.Misc.BetaGiftWindowClose);
        base.Close();
    }

    private void Show(AssetDBEntryAsset item)
    {
        _textItem.Text = item.HumanName;
        _imageItem.Sprite = _objectScreenshotterManager.GetSprite(item);
        if (_companionManager.IsPet(item) && _companionManager.GetBreedBy(item) is { } breed)
        {
            // An item that isn't listed in CompanionNames is added with an empty name.
            _companionManager.AddCompanion(breed, CompanionNames.GetValueOrDefault(item.Id, ""), item, AnimalSourceType.Given);
        }
    }
}
