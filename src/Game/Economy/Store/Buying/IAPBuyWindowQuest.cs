/*
 * Sells an IAPQuest, which can carry two prices at once, and lists its rewards. A purchase with
 * gems is handed on to IAPManager.OnProductPurchased.
 */
namespace Bramblemane.Game;

/// <summary>Sells a quest, for real money or for gems, and shows the horse that waits at its end.</summary>
public sealed class IAPBuyWindowQuest : IAPRenderImageBuyWindow
{
    protected override int HardCurrencyPriceOverride => (int)Quest.PriceHardCurrency;

    private IAPQuest Quest => (IAPQuest)IapItem;

    public override void Setup(IAPItem iapItem)
    {
        // Read from the argument, because Quest goes through IapItem, which base.Setup has yet to
        // assign. Each reward counts once.
        Rewards = ((IAPQuest)iapItem).Rewards.Select(reward => (reward, 1));
        base.Setup(iapItem);
    }

    protected override void SetupBody() => View.Description.Text = string.Join("\n\n", Quest.DescriptionKeys);

    protected override void SetupImage()
    {
        if (Quest.HorseData is { } horse)
        {
            ShowHorse(horse);
        }
        else
        {
            ShowItem(Quest.Asset);
        }
    }

    protected override void SetupButtons()
    {
        // A quest that is already bought gets no price button.
        if (IAPManager.IsQuestBought(Quest))
        {
            View.CancelButton.SceneObject.ActiveSelf = View.DisabledButton.SceneObject.ActiveSelf = true;
            return;
        }

        // The two prices are tested separately, so a quest with both shows both buttons, and a
        // price of zero shows none.
        if (Quest.Price > 0)
        {
            ShowButton(View.RealMoneyButton, IAPManager.GetLocalizedPrice(Quest));
        }

        if (Quest.PriceHardCurrency > 0)
        {
            ShowButton(View.HardCurrencyButton, $"{Quest.PriceHardCurrency}");
        }
    }

    protected override void HardCurrencyPurchaseCompleted() => IAPManager.OnProductPurchased(Quest.Id);
}
