/*
 * Turns a quest's rewards into cells, each with a picture, an amount and tooltip texts. SetupsFor
 * decides which rewards appear and yields one action per cell; Fill runs them at once on new
 * cells, while a caller that wants a staged entrance can run each one later. The Setup overloads
 * for currency, friendship and harmony take their looks from a Kind through Show, the one for
 * items reads the item itself, and both routes end in ShowAmount.
 */
namespace Bramblemane.Game;

/// <summary>One reward of a quest, with its amount.</summary>
[OnRectangle]
public sealed class UIQuestRewardItem : Component, ITooltipElement
{
    private const float Seconds = 0.25f;

    [Authored]
    [Required]
    private Image _imgImage = null!;

    [Authored]
    [Required]
    private SceneObject _imgRecipe = null!;

    [Authored]
    [Required]
    private Label _text = null!;

    [Authored]
    [Required]
    private Kind _softCurrency = null!;

    [Authored]
    [Required]
    private Kind _hardCurrency = null!;

    [Authored]
    [Required]
    private Kind _friendship = null!;

    [Authored]
    [Required]
    private Kind _harmony = null!;

    /// <summary>
    /// Replaced by each setup and handed out by GetHeader and GetBody, so the tooltip matches the
    /// reward shown.
    /// </summary>
    private (string Header, string Body) _about = ("", "");

    /// <summary>How to set up a cell for each reward of the quest, in the order in which all screens show them.</summary>
    public static IEnumerable<Action<UIQuestRewardItem>> SetupsFor(Quest2Asset quest, bool animateShow)
    {
        // As an iterator, this reads the quest only when enumerated. With two items, 50 soft
        // currency and nothing else, it yields three setups, the currency last.
        var rewards = quest.Rewards;
        foreach (var item in rewards.Items)
        {
            yield return cell => cell.Setup(item, animateShow);
        }

        if (rewards.HardCurrency > 0)
        {
            yield return cell => cell.Setup(CurrencyType.Hard, rewards.HardCurrency, animateShow);
        }

        if (rewards.SoftCurrency > 0)
        {
            yield return cell => cell.Setup(CurrencyType.Soft, rewards.SoftCurrency, animateShow);
        }

        if (rewards.FriendshipPoints > 0)
        {
            yield return cell => cell.Setup(rewards.FriendshipPoints, animateShow);
        }

        // Needs both a harmony and points above zero; either alone yields no cell.
        if (rewards is { Harmony: { } harmony, HarmonyPoints: > 0 })
        {
            yield return cell => cell.Setup(harmony, rewards.HarmonyPoints, animateShow);
        }
    }

    /// <summary>Puts the quest's cells in place of what <paramref name="parent"/> held; false when it has no rewards.</summary>
    public static bool Fill(Transform parent, Template template, Quest2Asset quest)
    {
        parent.ClearChildren();
        // The list runs the iterator just once, so the count returned below matches the cells
        // made.
        var setups = SetupsFor(quest, animateShow: false).ToList();
        setups.ForEach(setup => setup(template.Instantiate(parent).Require<UIQuestRewardItem>()));
        // Comes after the new cells are in place; a parent without a handler is simply skipped.
        parent.SceneObject.Get<TooltipHandler>()?.Initialize();
        return setups.Count > 0;
    }

    /// <summary>
    /// Any type other than Hard is shown as soft currency.
    /// </summary>
    public void Setup(CurrencyType currencyType, int amount, bool animateShow) =>
        Show(currencyType == CurrencyType.Hard ? _hardCurrency : _softCurrency, amount, animateShow);

    public void Setup(int friendshipPoints, bool animateShow) => Show(_friendship, friendshipPoints, animateShow);

    public void Setup(Harmony harmony, int harmonyPoints, bool animateShow) => Show(_harmony, harmonyPoints, animateShow);

    public void Setup(Quest2Asset.RewardItem reward, bool animateShow)
    {
        // The reward must have an item, since its name is read next.
        var item = reward.Item!;
        _about = (item.HumanName, item.HumanDescription);
        _imgImage.ShowPictureOf(item);
        _imgRecipe.ActiveSelf = item.GetComponent<AssetDBRecipeComponent>() is not null;
        ShowAmount(reward.Count, animateShow);
    }

    public void AnimateShow()
    {
        // Starts from zero whatever scale the cell had; OutBack then overshoots 1 a little before
        // settling.
        Transform.LocalScale = Vector3.Zero;
        Transform.TweenScale(1, Seconds).Eased(Ease.OutBack).Unscaled();
    }

    /// <summary>It keeps its place in the row, so that the others stand still.</summary>
    public Tween AnimateHide()
    {
        // A pop-in still running would go on writing the same scale and fight the shrinking.
        Tweens.StopAll(SceneObject);
        return Transform.TweenScale(0, Seconds).Eased(Ease.InBack).Unscaled();
    }

    public string GetHeader() => _about.Header;

    public string GetBody() => _about.Body;

    private void Show(Kind kind, int amount, bool animateShow)
    {
        _about = (kind.Header.Text, kind.Body.Text);
        _imgImage.Sprite = kind.Sprite;
        _imgRecipe.ActiveSelf = false;
        ShowAmount(amount, animateShow);
    }

    private void ShowAmount(int amount, bool animateShow)
    {
        _text.Text = $"{amount}";
        if (animateShow)
        {
            AnimateShow();
        }
    }

    /// <summary>How a reward that is no item looks and is explained.</summary>
    public sealed class Kind
    {
        [Required]
        public Sprite Sprite = null!;

        [Required]
        public LocalizationKey Header = null!;

        [Required]
        public LocalizationKey Body = null!;
    }
}
