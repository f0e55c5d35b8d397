/*
 * Builds a card in steps: Setup writes the level and fills the slots, SetupRewards adds currencies
 * and items, and SetTier shows a banner on the cards that get one. Setup comes first, since it
 * hides the banner that SetTier shows and makes the slots that SetupRewards counts. A tap on a
 * slot opens the info window for its animal or item, and a tap on the banner explains the tier
 * stored by SetTier.
 */
namespace Bramblemane.Game;

/// <summary>One level of a track: what begins to appear in the world with it, and what it gives.</summary>
[OnRectangle]
public sealed class HarmonyTrackCard : Component
{
    [Authored]
    [Required]
    private Label _levelText = null!;

    [Authored]
    [Required]
    private SceneObject _levelBackingActive = null!;

    [Authored]
    [Required]
    private Image _tierBanner = null!;

    [Authored]
    [Required]
    private MountTierAssetMap _mountTierAssetMap = null!;

    /// <summary>The entry for no species in particular serves all that have none.</summary>
    [Authored]
    private Dictionary<SpeciesType, TierLocalisation> _localisationBySpecies = [];

    [Authored]
    [Required]
    private Transform _slotContainer = null!;

    [Authored]
    [Required]
    private Template _slotTemplate = null!;

    /// <summary>What does not fit is left out: items first, then companions.</summary>
    [Authored]
    private int _mostSlots = 6;

    [Authored]
    [Required]
    private Transform _rewardContainer = null!;

    [Authored]
    [Required]
    private Template _rewardTemplate = null!;

    [Authored]
    [Required]
    private Sprite _softCurrencySprite = null!;

    [Authored]
    [Required]
    private Sprite _hardCurrencySprite = null!;

    [Authored]
    [Required]
    [Opens<TextAndOkButtonWindow>]
    private WindowHandle _tierInfoWindow = null!;

    [Authored]
    [Required]
    [Opens<CollectionBookInfoWindow>]
    private WindowHandle _infoWindow = null!;

    [Inject]
    private UIManager _uiManager = null!;

    /// <summary>
    /// Holds default values until SetTier runs; the banner that leads to its use is hidden until
    /// then.
    /// </summary>
    private (SpeciesType Species, SpeciesTier Tier) _tier;

    public void Setup(int level, bool isLocked, List<AssetDBEntryAsset> items, List<CompanionBreed> companions, List<HorseBreed> mounts)
    {
        _levelText.Text = $"{level}";
        _levelBackingActive.ActiveSelf = !isLocked;
        _tierBanner.SceneObject.ActiveSelf = false;
        // Mounts take slots before companions. The shared base type lets both lists pass through
        // one loop, and Explain tells them apart again.
        foreach (var breed in mounts.Concat<AnimalBreed>(companions).Take(_mostSlots))
        {
            AddSlot().Setup(breed, () => Explain(breed, isLocked), isLocked);
        }

        // Items get the room that is left: with 6 slots, 2 mounts and 3 companions leave one. If
        // the animals fill or exceed the slots, the count is 0 or negative and Take yields
        // nothing.
        foreach (var item in items.Take(_mostSlots - mounts.Count - companions.Count))
        {
            AddSlot().Setup(item, () => Explain(page => page.SetupAsset(item)), isLocked);
        }

        HarmonyTrackCardSlot AddSlot() => _slotTemplate.Instantiate(_slotContainer).Require<HarmonyTrackCardSlot>();
    }

    public void SetupRewards(Harmony.HarmonyLevelData rewards)
    {
        foreach (var (sprite, amount) in new[] { (_softCurrencySprite, rewards.SoftCurrencyReward), (_hardCurrencySprite, rewards.HardCurrencyReward) })
        {
            // A currency the level does not give would otherwise appear as a picture without a
            // number.
            if (amount > 0)
            {
                AddReward(amount).Sprite = sprite;
            }
        }

        foreach (var reward in rewards.ItemRewards)
        {
            AddReward(reward.Amount).ShowPictureOf(reward.Item!);
        }

        // The level that a track begins with may bring nothing.
        _rewardContainer.Parent!.SceneObject.ActiveSelf = _slotContainer.Children.Count + _rewardContainer.Children.Count > 0;
    }

    public void SetTier(SpeciesType species, SpeciesTier tier)
    {
        _tier = (species, tier);
        _tierBanner.SceneObject.ActiveSelf = true;
        _tierBanner.Sprite = _mountTierAssetMap.GetByType(tier);
    }

    public void OnTierBannerClicked()
    {
        if (_localisationBySpecies.TryGetValue(_tier.Species, out var own))
        {
            // Texts are stored from index 0 for tiers from 1, so tier 2 reads entry 1. A tier
            // beyond the list gets the last text: with three texts, tier 5 reads entry 2.
            Tell(own.Header.Text, own.BodyByTier[Math.Min((int)_tier.Tier, own.BodyByTier.Length) - 1].Text);
        }
        else if (_localisationBySpecies.TryGetValue(SpeciesType.Undefined, out var general))
        {
            // The general entry tells its first text whatever the tier.
            Tell(general.Header.Text, general.BodyByTier[0].Text);
        }
    }

    private Image AddReward(int amount)
    {
        var reward = _rewardTemplate.Instantiate(_rewardContainer);
        // A single piece shows its picture without a number; 2 or more show the amount.
        reward.RequireInChildren<Label>(inactiveToo: true).ShowText(amount > 1 ? $"{amount}" : "");
        return reward.RequireInChildren<Image>(inactiveToo: true);
    }

    /// <summary>
    /// Setup passes only mounts and companions, which is what the cast in the else branch relies
    /// on. Another kind of breed would need its own branch here.
    /// </summary>
    private void Explain(AnimalBreed breed, bool isLocked) => Explain(page =>
    {
        if (breed is HorseBreed mount)
        {
            page.SetupHorseByBreed(mount, isLocked);
        }
        else
        {
            page.SetupCompanion((CompanionBreed)breed, isLocked);
        }
    });

    private void Explain(Action<CollectionBookInfoWindow> setup) => _uiManager.OpenWindow(_infoWindow, setup);

    private void Tell(string header, string body) => _uiManager.OpenWindow<TextAndOkButtonWindow>(_tierInfoWindow, window => window.Setup(header, body));

    /// <summary>What is told of the tiers of one species.</summary>
    public sealed class TierLocalisation
    {
        [Required]
        public LocalizationKey Header = null!;

        [Required]
        public LocalizationKey[] BodyByTier = [];
    }
}
