namespace Bramblemane.Game.DebugMenu;

/// <summary>Lets the store forget which offers were bought, timed or seen.</summary>
public sealed class IAPPage : Page
{
    public override string Title => "IAP";

    public static void ResetSpecialOffers()
    {
        User.IAP.ClearPurchasedOffers();
        User.IAP.ClearTimedOffers();
        User.IAPLocal.ClearSeenIds();

        // An empty list stands for a first visit, at which nothing counts as new.
        User.IAPLocal.AddSeenId("placeholder");
        EventManager<IAP.IAPUpdateIndicatorEvent>.Invoke(default);
    }

    protected override void Setup() => Rows.Add("Special offers").Button("Reset", ResetSpecialOffers);
}
