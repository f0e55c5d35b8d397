/*
 * Delivers a bought animal and then asks for its name. The base tab calls OnBought once its buy
 * window has closed with success; the item's asset decides between horse and companion. Both ways
 * deliver first, open their own naming window, and report back when that closes.
 */
namespace Bramblemane.Game;

/// <summary>The store's horses and pets. One that is bought joins the player at once, and is then given a name.</summary>
public sealed class IAPMenuTabCompanions : IAPMenuTabConsumables
{
    [Authored]
    [Required]
    [Opens<NamingWindow>]
    private WindowHandle _namingWindowHandle = null!;

    [Authored]
    [Required]
    [Opens<NamingWindow>]
    private WindowHandle _companionNamingWindowHandle = null!;

    [Inject]
    private UserManager _userManager = null!;

    public void NameAndAddHorse(IAPConsumable item, Action<bool> onBuySuccess)
    {
        // Delivery comes before the naming window, because the name is set on the very horse that
        // it returns.
        var horse = IAPManager.DeliverHorse(item.Asset);
        AskForName(_namingWindowHandle, name => _userManager.LocalUser.Horses.SetName(horse, name), onBuySuccess);
    }

    public void NameAndAddCompanion(IAPConsumable item, Action<bool> onBuySuccess)
    {
        var companion = IAPManager.DeliverCompanion(item.Asset);
        AskForName(_companionNamingWindowHandle, name => _userManager.LocalUser.Companions.SetName(companion, name), onBuySuccess);
    }

    protected override void OnBought(IAPConsumable item, Action<bool> onBuySuccess)
    {
        if (item.Asset.GetComponent<AssetDBIAPMountComponent>() is not null)
        {
            NameAndAddHorse(item, onBuySuccess);
        }
        else
        {
            NameAndAddCompanion(item, onBuySuccess);
        }
    }

    private void AskForName(WindowHandle window, Action<string> setName, Action<bool> onBuySuccess)
    {
        var naming = UIManager.OpenWindow<NamingWindow>(window);
        // The name is set before the buyer's callback runs, so that the callback already finds it.
        // It hears true however the naming window was closed.
        naming.OnWindowClosed += _ =>
        {
            setName(naming.FullNameWithoutSpace);
            onBuySuccess(true);
        };
    }
}
