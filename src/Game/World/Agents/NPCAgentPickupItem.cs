/*
 * Hands out items and coins on the first activation and then clears the pickup away. A tap and the
 * player's walking into the trigger both end in Activate, where the consumed flag lets one of them
 * through. Items go to the local user, purses are shown in the balances, coins follow, and last
 * the listed objects are destroyed and the follow-up templates spawned. Pickups made while the
 * game runs come from InstantiateInWorld, which fills in a fresh instance through Setup.
 */
namespace Bramblemane.Game;

/// <summary>Gives what lies there, once, to whoever taps it or walks into it.</summary>
public sealed class NPCAgentPickupItem : NPCAgent, ITriggerListener
{
    private bool _consumed;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Authored]
    private bool _canClickToCollect = true;

    [Authored]
    private CollectItem[] _items = [];

    /// <summary>In coins.</summary>
    [Authored]
    private int _softCurrencyToGive;

    [Authored]
    private SceneObject[] _objectsToDestroy = [];

    [Authored]
    private Template[] _instantiateOnPickup = [];

    public event Action? OnPickedUp;

    /// <summary>
    /// Governs clicks alone: walking into the trigger collects whatever this says.
    /// </summary>
    public override bool CanClickOn => _canClickToCollect;

    public override bool CanActivate => !_consumed;

    /// <summary>Puts something into the world that goes when it is picked up.</summary>
    /// <param name="pickupObjectAsset">The item whose looks it has.</param>
    public static NPCAgentPickupItem InstantiateInWorld(
        Transform positionTransform, Template pickupItemTemplate, AssetDBEntryAsset? pickupObjectAsset, int softCurrency, Action? onPickedUp) =>
        InstantiateInWorld(
            positionTransform, pickupItemTemplate, pickupObjectAsset, pickupObjectAsset is null ? [] : [pickupObjectAsset.Id], softCurrency, onPickedUp);

    /// <summary>
    /// The asset lends its looks here, while the ids decide what is given. Each id becomes one
    /// entry with a count of 1, so an id listed twice gives two.
    /// </summary>
    public static NPCAgentPickupItem InstantiateInWorld(
        Transform positionTransform,
        Template pickupItemTemplate,
        AssetDBEntryAsset? pickupObjectAsset,
        IReadOnlyList<string> itemIds,
        int softCurrency,
        Action? onPickedUp)
    {
        var assets = Core.Get<AssetDBManager>();
        var made = pickupItemTemplate.Instantiate(positionTransform);
        var pickup = made.Require<NPCAgentPickupItem>();
        // An id that yields no asset becomes an entry without an item, which Activate passes over.
        // The made object is handed in as the thing to destroy, so the pickup removes itself when
        // taken.
        pickup.Setup([.. itemIds.Select(id => new CollectItem { Item = assets?.GetById(id), Count = 1 })], true, softCurrency, [made]);
        pickup.OnPickedUp += onPickedUp;
        pickupObjectAsset?.WorldSpawnParticleSystem?.Instantiate(made.Transform);
        pickupObjectAsset?.WorldSpawnTemplate?.Instantiate(made.Transform);
        return pickup;
    }

    /// <summary>What is not given stays as it is.</summary>
    public void Setup(
        CollectItem[] items,
        bool canClickToCollect,
        int softCurrencyToGive,
        SceneObject[]? objectsToDestroy = null,
        Template[]? instantiateOnPickup = null)
    {
        OverrideItems(items, softCurrencyToGive);
        _canClickToCollect = canClickToCollect;
        _objectsToDestroy = objectsToDestroy ?? _objectsToDestroy;
        _instantiateOnPickup = instantiateOnPickup ?? _instantiateOnPickup;
    }

    /// <summary>
    /// Replaces items and coins together and adds to neither: an override that leaves the coins at
    /// 0 also takes away the coins authored before.
    /// </summary>
    public void OverrideItems(CollectItem[] items, int softCurrencyToGive) => (_items, _softCurrencyToGive) = (items, softCurrencyToGive);

    /// <summary>
    /// Coins stay, so a later activation still pays them, destroys and spawns.
    /// </summary>
    public void RemoveItems() => _items = [];

    public override void Activate()
    {
        if (_consumed)
        {
            return;
        }

        // First of all, or a listener that fails or asks again would have everything given twice.
        _consumed = true;
        // Listeners run before the items are read, so one that calls OverrideItems or RemoveItems
        // still changes what this pickup gives.
        OnPickedUp?.Invoke();
        foreach (var entry in _items)
        {
            if (entry.Item is { } item)
            {
                _userManager.LocalUser.Items.PickupItem(item, entry.Count);
                Unpack(item, entry.Count);
            }
        }

        if (_softCurrencyToGive > 0)
        {
            _userManager.LocalUser.Currency.PickupSoft(_softCurrencyToGive);
        }

        foreach (var gone in _objectsToDestroy)
        {
            // An object in the list may have been destroyed before the pickup is taken.
            gone.OrNone()?.Destroy();
        }

        foreach (var template in _instantiateOnPickup)
        {
            template.Instantiate(Transform.Position, Transform.Rotation);
        }
    }

    void ITriggerListener.OnTriggerEnter(Collider other)
    {
        // The collider must sit on the player's own object; anything else that enters, or a level
        // without a player, leaves the pickup lying.
        if (_gameLevel.Player is { } player && other.SceneObject == player.SceneObject)
        {
            Activate();
        }
    }

    /// <summary>The money in a purse is only shown here: the server credits it by itself when it hears of the purse.</summary>
    private void Unpack(AssetDBEntryAsset item, int count)
    {
        // Null when the item has no catalogue entry or no bundle, and then none of the three calls
        // below changes a balance.
        var inside = _iapManager.GetPickUpItemById(item.Id)?.CatalogItem?.Bundle?.BundledVirtualCurrencies;
        var currency = _userManager.LocalUser.Currency;
        Add(CurrencyCodes.Hard, currency.Hard, currency.UpdateHard);
        Add(CurrencyCodes.Soft, currency.Soft, currency.UpdateSoft);
        Add(CurrencyCodes.Event, currency.Event, currency.UpdateEvent);

        void Add(string code, int balance, Action<int> update)
        {
            if (inside?.GetValueOrDefault(code) is > 0 and var amount)
            {
                // The update takes the new balance, not the difference. With a balance of 100, a
                // purse of 50 and a count of 2 it is called with 200.
                update(balance + ((int)amount * count));
            }
        }
    }

    public sealed class CollectItem
    {
        [Required]
        public AssetDBEntryAsset? Item;

        public int Count = 1;
    }
}
