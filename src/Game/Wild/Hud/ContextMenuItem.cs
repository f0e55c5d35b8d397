/*
 * Fills one row of the treat menu and reports a click on it. ContextMenuWindow calls Setup on each
 * row it makes, which stores the treat and draws its picture, name, count and preference mark.
 * Preference works out that mark from what the local user has learned about the breed of the
 * active animal. A click hands the stored treat to the window above the row, so Setup must have
 * run before OnClick.
 */
namespace Bramblemane.Game;

/// <summary>One treat of the menu: how many there are, and what the player has seen the animal's breed make of it.</summary>
[OnRectangle]
public sealed class ContextMenuItem : Component
{
    private AssetDBEntryAsset _treat = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Authored]
    [Required]
    private Image _treatImage = null!;

    [Authored]
    [Required]
    private Label _treatName = null!;

    [Authored]
    [Required]
    private Label _counter = null!;

    [Authored]
    [Required]
    private Image _treatPreferenceImage = null!;

    [Authored]
    [Required]
    private Sprite _treatPreferenceLikeSprite = null!;

    [Authored]
    [Required]
    private Sprite _treatPreferenceUnknownSprite = null!;

    [Authored]
    [Required]
    private Sprite _treatPreferenceHateSprite = null!;

    public enum TreatPreference
    {
        Like,
        Unknown,
        Hate,
    }

    public void Setup(AssetDBEntryAsset treat, bool showOnlyLikedTreats)
    {
        _treat = treat;
        _treatImage.Sprite = _objectScreenshotterManager.GetSprite(treat);
        _treatName.Text = treat.HumanName;
        _counter.Text = treat.GetComponent<AssetDBInventoryComponent>() is { IsInfinite: true } ? "" : $"{_userManager.LocalUser.Items.NumberOfItem(treat)}";
        // A list already narrowed to what one horse accepts shows each row as liked, without
        // asking what the player knows.
        _treatPreferenceImage.Sprite = (showOnlyLikedTreats ? TreatPreference.Like : Preference(treat)) switch
        {
            TreatPreference.Like => _treatPreferenceLikeSprite,
            TreatPreference.Hate => _treatPreferenceHateSprite,
            _ => _treatPreferenceUnknownSprite,
        };
    }

    /// <summary>Of the animal in range, as far as the player knows.</summary>
    public TreatPreference Preference(AssetDBEntryAsset treat)
    {
        var known = _userManager.LocalUser.TreatPreferences;
        // Without an animal or a breed there is nothing to look up, and a pair the player has not
        // learned must stay unknown, since AcceptedTreat alone can only say like or hate.
        if (_befriendingManager.ActiveBefriendingAnimal?.Wild.Breed is not { } breed || !known.KnownTreatPreference(breed, treat))
        {
            return TreatPreference.Unknown;
        }

        return known.AcceptedTreat(breed, treat) ? TreatPreference.Like : TreatPreference.Hate;
    }

    public void OnClick() => SceneObject.RequireInParents<ContextMenuWindow>().SelectAndClose(_treat);
}
