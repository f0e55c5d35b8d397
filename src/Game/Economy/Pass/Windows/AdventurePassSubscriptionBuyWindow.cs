/*
 * Fits the general purchase window to the season pass by supplying its picture, its hard currency
 * and the call that buys it.
 */
namespace Bramblemane.Game;

/// <summary>Sells the premium track of the running season.</summary>
public sealed class AdventurePassSubscriptionBuyWindow : IAPSpriteImageBuyWindow
{
    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    private AdventurePass _adventurePass = null!;

    /// <summary>
    /// The cast throws unless the item is a bundle.
    /// </summary>
    protected override int MoneyRewardHard => (int)((IAPItemBundle)IapItem).CurrencyHard;

    public void Setup(IAPItem iapItem, AdventurePass adventurePass)
    {
        // Stored before the base Setup runs, because SetupImage reads it.
        _adventurePass = adventurePass;
        Setup(iapItem);
    }

    protected override void SetupImage() => View.DisplayImage.LoadImage(_adventurePass.Thumbnail);

    protected override void BuyWithRealMoney(Action<string?> onAnswer) => _adventurePassManager.BuyAdventurePass(IapItem, (_, error) => onAnswer(error));
}
