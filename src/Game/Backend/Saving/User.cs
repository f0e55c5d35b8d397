namespace Bramblemane.Game;

/// <summary>
/// Everything that is the player's own, for the whole run: five storage groups, and a controller for each domain through
/// which alone the game reads and changes it.
/// </summary>
public sealed class User
{
    private readonly CustomizationModel _firstOutfit;
    private readonly UserDataLocalStorage _modelLocalStorage;
    private readonly UserDataKeyValueStorage _modelKeyValueStorage;
    private readonly UserDataFileObjectStorage _modelFileObjectStorage;
    private readonly UserDataVirtualCurrencyStorage _modelVirtualCurrencyStorage = new();
    private readonly UserDataVirtualItemsStorage _modelVirtualItemsStorage = new();
    private readonly MonitorUserDataLocalStorage _monitorLocalStorage;
    private readonly MonitorUserDataKeyValueStorage _monitorKeyValueStorage;
    private readonly MonitorUserDataFileObjectStorage _monitorFileObjectStorage;
    private readonly MonitorUserDataVirtualCurrencyStorage _monitorVirtualCurrencyStorage;
    private readonly MonitorUserDataVirtualItemsStorage _monitorVirtualItemsStorage;

    [Inject]
    private StorageManager _storageManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    public User(DefaultUserDefinition definition)
    {
        this.Inject();
        _firstOutfit = definition.Copy().KeyValueStorage.CustomizationModel;
        _modelLocalStorage = definition.LocalStorage;
        _modelKeyValueStorage = definition.KeyValueStorage;
        _modelFileObjectStorage = definition.FileObjectStorage;
        _monitorLocalStorage = new(_modelLocalStorage);
        _monitorKeyValueStorage = new(_modelKeyValueStorage);
        _monitorFileObjectStorage = new(_modelFileObjectStorage);
        _monitorVirtualCurrencyStorage = new(_modelVirtualCurrencyStorage);
        _monitorVirtualItemsStorage = new(_modelVirtualItemsStorage);
    }

    /// <summary>True when the controllers exist. Code that runs in every step asks this first.</summary>
    public bool IsLoaded => Profile is not null;

    public StorageController Storage { get; private set; } = null!;

    public SettingsController Settings { get; private set; } = null!;

    public TimeController Time { get; private set; } = null!;

    public IAPLocalController IAPLocal { get; private set; } = null!;

    public ProfileController Profile { get; private set; } = null!;

    public AccountController Account { get; private set; } = null!;

    /// <summary>What the rider wears.</summary>
    public CustomizationController Customization { get; private set; } = null!;

    public SubscriptionController Subscription { get; private set; } = null!;

    public IAPController IAP { get; private set; } = null!;

    public RewardPackageController RewardPackage { get; private set; } = null!;

    public SpawnsController Spawns { get; private set; } = null!;

    public RespawnController Respawn { get; private set; } = null!;

    public TimedEventsController TimedEvents { get; private set; } = null!;

    public LevelMapController LevelMap { get; private set; } = null!;

    public Quests2Controller Quests2 { get; private set; } = null!;

    public HorsesController Horses { get; private set; } = null!;

    public HorseCustomizationController HorseCustomization { get; private set; } = null!;

    public AreasController Areas { get; private set; } = null!;

    public CompanionsController Companions { get; private set; } = null!;

    public NPCFriendsController NPCFriends { get; private set; } = null!;

    public TreatPreferencesController TreatPreferences { get; private set; } = null!;

    public HarmoniesController Harmonies { get; private set; } = null!;

    public TaskHorseController TaskHorses { get; private set; } = null!;

    public HomesteadController Homestead { get; private set; } = null!;

    /// <summary>One id for each horse and each companion.</summary>
    public AnimalsController Animals { get; private set; } = null!;

    public AdventurePassController AdventurePass { get; private set; } = null!;

    public DeliveriesController Deliveries { get; private set; } = null!;

    public VendorItemsController VendorItemsController { get; private set; } = null!;

    public VirtualCurrencyController Currency { get; private set; } = null!;

    public ItemsController Items { get; private set; } = null!;

    /// <summary>In the order in which a reset writes and a start reads them.</summary>
    private DataCollection[] Groups =>
        [_monitorLocalStorage, _monitorKeyValueStorage, _monitorFileObjectStorage, _monitorVirtualCurrencyStorage, _monitorVirtualItemsStorage];

    /// <summary>The server does not know the account of this save, or knows only an earlier state of it.</summary>
    private bool IsAheadOfAccount => _modelLocalStorage.AccountModel is { Id.Length: > 0 } known
        ? known.Id != _backendManager.BackendId || (known.LastRequest.Length > 0 && !_backendManager.IsApplied(known.LastRequest))
        : _backendManager.IsNewlyCreated && _monitorLocalStorage.DataVersion > 0 && !_backendManager.ResetSave;

    /// <summary>How many the player owns that do not stand at home: all that can be set down, handed over or used up.</summary>
    public int CountSpare(AssetDBEntryAsset item) => Items.NumberOfItem(item) - Homestead.GetNumbersOfItemPlaced(item);

    /// <summary>Joins what is on this device with what came from the server. May be run again after it answered false.</summary>
    public IEnumerator<Wait?> LoadOnline(Action<bool> onComplete)
    {
        if (!TryLoadLocalStorage())
        {
            onComplete(false);
            yield break;
        }

        var saved = _monitorFileObjectStorage.DataVersion;
        var result = new LoadResultContainer();
        yield return _storageManager.LoadFromFileStorageAsync(_monitorFileObjectStorage, result);
        if (!result.Success)
        {
            onComplete(false);
            yield break;
        }

        if (saved > 0 && _monitorFileObjectStorage.DataVersion > saved)
        {
            // This save is an old copy, even if other parts of it are newer by a clock that was wrong. What it has not sent was sent by the one
            // that was played on. What came from the server is stored at once, or the next start would take this save for an old copy again.
            SettleAll();
            _monitorFileObjectStorage.MarkAll();
        }
        else if (IsAheadOfAccount)
        {
            bool? isRestored = null;
            RestoreAccount(success => isRestored = success);
            yield return Wait.Until(() => isRestored is not null);
            if (isRestored == false)
            {
                onComplete(false);
                yield break;
            }
        }

        LoadOnlineCurrency();
        LoadOnlineName();
        LoadOnlineItems();
        _storageManager.LoadFromKeyValue(_monitorKeyValueStorage);

        (bool Success, IReadOnlyList<CatalogItem>? Items)? catalog = null;
        _backendManager.GetCatalog((success, items) => catalog = (success, items));
        yield return Wait.Until(() => catalog is not null);
        if (catalog!.Value.Items is not { } items)
        {
            onComplete(false);
            yield break;
        }

        AddUncredited(items);
        NameAccount();
        _storageManager.AddFileSaveMonitor(_monitorLocalStorage);
        _storageManager.AddKeyValueMonitor(_monitorKeyValueStorage);
        _storageManager.AddFileStorageMonitor(_monitorFileObjectStorage);
        _storageManager.AddCurrencyMonitor(_monitorVirtualCurrencyStorage, _modelVirtualCurrencyStorage.CurrencyModel);
        _storageManager.AddItemsMonitor(_monitorVirtualItemsStorage, _modelVirtualItemsStorage.ItemsModel);
        Setup();
        _storageManager.AddRewardPackageMonitor(RewardPackage);
        onComplete(true);
        EventManager<Game.UserLoaded>.Invoke(new(Local: false));
    }

    /// <summary>Writes five fresh saves over the old ones.</summary>
    public void ClearLocalStorage() => _storageManager.SaveToFile(Groups);

    public void LoadLocalStorage() => _storageManager.LoadFromFile(Groups);

    /// <summary>A save that the disk will not hand out is not a missing one: playing on would write over it.</summary>
    private bool TryLoadLocalStorage()
    {
        try
        {
            if (_backendManager.ResetSave)
            {
                ClearLocalStorage();
            }

            LoadLocalStorage();
            return true;
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            Log.W("The saves cannot be opened:", exception.Message);
            _storageManager.ShowWhetherDiskIsFull();
            return false;
        }
    }

    /// <summary>
    /// Gives the account all that the player saw last. That holds what was never sent, which is settled with it. A crash before the next
    /// save does no harm: the next start does the same again.
    /// </summary>
    private void RestoreAccount(Action<bool> onComplete)
    {
        var (currency, items, account) = (_modelVirtualCurrencyStorage.CurrencyModel, _modelVirtualItemsStorage.ItemsModel, _modelLocalStorage.AccountModel);
        var number = ServerConnection.NewNumber();
        var save = new Request.RestoreAccount(
            Math.Max(0, currency.Soft),
            Math.Max(0, currency.Hard),
            Math.Max(0, currency.Event),
            [.. items.Items.Select(item => new ItemChange(item.Id, item.Count))],
            [.. _modelFileObjectStorage.DeliveriesModel.Counts.Select(product => new ItemChange(product.Key, product.Value))],
            account.Records,
            IsWelcomed: !_backendManager.HasGiftFor(new StorageView(_modelFileObjectStorage.StorageModel, _modelLocalStorage.StorageLocalModel)),
            account.HoldsGift);
        Log.W("The server does not have this save's account as it was, and is given it.");
        _backendManager.RestoreAccount(save, number, success =>
        {
            if (success)
            {
                account.LastRequest = number;
                SettleAll();
                _monitorKeyValueStorage.MarkAll();
                _modelLocalStorage.ProfileModel.IsUnsent = true;
            }

            onComplete(success);
        });
    }

    /// <summary>The account holds all that this save would still send.</summary>
    private void SettleAll()
    {
        var (currency, items) = (_modelVirtualCurrencyStorage.CurrencyModel, _modelVirtualItemsStorage.ItemsModel);
        currency.Sending = currency.SoftToSend;
        currency.SettleSent();
        items.Sending = items.ToSend;
        items.SettleSent();
        RewardPackageController.Clear(_modelKeyValueStorage.RewardPackageModel);
    }

    /// <summary>From now on this save can stand in for the account, and no change that was settled just now is ever sent again.</summary>
    private void NameAccount()
    {
        var account = _modelLocalStorage.AccountModel;
        account.Id = _backendManager.BackendId;
        account.HoldsGift = _backendManager.Gift is { IsCredited: true };
        account.Records = [];
        foreach (var (key, record) in _backendManager.UserReadOnlyData)
        {
            account.Records[key] = record.Value;
        }

        _monitorLocalStorage.MonitorOf(account).SetChanged();
        _monitorVirtualCurrencyStorage.MarkAll();
        _monitorVirtualItemsStorage.MarkAll();
    }

    /// <summary>The account plus what it has not heard of yet is what the player owns.</summary>
    private void LoadOnlineCurrency()
    {
        var model = _modelVirtualCurrencyStorage.CurrencyModel;
        if (_backendManager.IsApplied(model.SendingNumber))
        {
            model.SettleSent();
        }

        var balances = _backendManager.PlayerVirtualCurrencys;
        model.Soft = balances.TryGetValue(CurrencyCodes.Soft, out var soft) ? soft + model.SoftToSend : model.Soft;
        model.Hard = balances.GetValueOrDefault(CurrencyCodes.Hard, model.Hard);
        model.Event = balances.GetValueOrDefault(CurrencyCodes.Event, model.Event);
    }

    /// <summary>A name that the server has never received is sent again.</summary>
    private void LoadOnlineName()
    {
        var name = _backendManager.PlayerProfile.DisplayName;
        var profile = _modelLocalStorage.ProfileModel;
        if (name.Length > 0 && !profile.IsUnsent)
        {
            PlayerNames.StringToIndexes(name, out profile.FirstNameIndex, out profile.LastName1Index, out profile.LastName2Index);
        }
        else if (profile.FirstNameIndex != 0 || profile.LastName1Index != 0 || profile.LastName2Index != 0)
        {
            profile.IsUnsent = true;
        }
    }

    private void LoadOnlineItems()
    {
        var model = _modelVirtualItemsStorage.ItemsModel;
        if (_backendManager.IsApplied(model.SendingNumber))
        {
            model.SettleSent();
        }

        model.Items = [.. _backendManager.PlayerInventory.Select(item => new ItemsModel.Entry { Id = item.ItemId, Count = item.RemainingUses ?? 1 })];
        foreach (var change in model.ToSend)
        {
            ItemsModel.Add(model.Items, change.Id, change.Count);
        }
    }

    /// <summary>
    /// What the server credits by itself the player has seen already, though the account may not hold it yet: rewards
    /// that still wait to be asked for, and the money inside things found in the world.
    /// </summary>
    private void AddUncredited(IReadOnlyList<CatalogItem> catalog)
    {
        var rewards = _modelKeyValueStorage.RewardPackageModel;
        RewardPackageController.NumberAll(rewards);
        foreach (var reward in RewardPackageView.Pending(rewards).ToArray())
        {
            if (_backendManager.IsApplied(reward.RequestNumber))
            {
                RewardPackageController.Remove(rewards, reward);
                _monitorKeyValueStorage.MonitorOf(rewards).SetChanged();
            }
            else
            {
                AddBundle(catalog.FirstOrDefault(item => item.ItemId == reward.BundleId)?.Bundle, 1);
            }
        }

        foreach (var found in _modelVirtualItemsStorage.ItemsModel.ToSend.Where(entry => entry.Count > 0))
        {
            AddBundle(catalog.FirstOrDefault(item => item.ItemClass == BackendManager.ItemClassPickUpItem && item.ItemId == found.Id)?.Bundle, found.Count);
        }

        // Only now: what was used up may have come from a reward.
        _modelVirtualItemsStorage.ItemsModel.Items.RemoveAll(entry => entry.Count <= 0);
    }

    private void AddBundle(CatalogBundle? bundle, int count)
    {
        var balances = _modelVirtualCurrencyStorage.CurrencyModel;
        int Amount(string currency) => (int)(bundle?.BundledVirtualCurrencies?.GetValueOrDefault(currency) ?? 0) * count;
        balances.Soft += Amount(CurrencyCodes.Soft);
        balances.Hard += Amount(CurrencyCodes.Hard);
        balances.Event += Amount(CurrencyCodes.Event);
        foreach (var id in bundle?.BundledItems ?? [])
        {
            ItemsModel.Add(_modelVirtualItemsStorage.ItemsModel.Items, id, count);
        }
    }

    /// <summary>
    /// Builds the controllers, each from its model and the monitor of that model. The order matters: later ones are
    /// given earlier ones, and some repair their model here.
    /// </summary>
    private void Setup()
    {
        var local = _modelLocalStorage;
        var keyValue = _modelKeyValueStorage;
        var file = _modelFileObjectStorage;
        Storage = new(
            file.StorageModel, local.StorageLocalModel,
            _monitorFileObjectStorage.MonitorOf(file.StorageModel), _monitorLocalStorage.MonitorOf(local.StorageLocalModel));
        Settings = new(local.SettingsModel, _monitorLocalStorage.MonitorOf(local.SettingsModel));
        Time = new(local.TimeModel, _monitorLocalStorage.MonitorOf(local.TimeModel));
        IAPLocal = new(local.IAPLocalModel, _monitorLocalStorage.MonitorOf(local.IAPLocalModel));
        Profile = new(local.ProfileModel, _monitorLocalStorage.MonitorOf(local.ProfileModel));
        Account = new(local.AccountModel, _monitorLocalStorage.MonitorOf(local.AccountModel));
        Customization = new(keyValue.CustomizationModel, _firstOutfit, _monitorKeyValueStorage.MonitorOf(keyValue.CustomizationModel));
        Subscription = new(keyValue.SubscriptionModel, _monitorKeyValueStorage.MonitorOf(keyValue.SubscriptionModel));
        IAP = new(keyValue.IAPModel, _monitorKeyValueStorage.MonitorOf(keyValue.IAPModel));
        RewardPackage = new(keyValue.RewardPackageModel, _monitorKeyValueStorage.MonitorOf(keyValue.RewardPackageModel));
        Spawns = new(file.SpawnsModel, _monitorFileObjectStorage.MonitorOf(file.SpawnsModel));
        Respawn = new(file.RespawnModel, _monitorFileObjectStorage.MonitorOf(file.RespawnModel));
        TimedEvents = new(file.TimedEventsModel, _monitorFileObjectStorage.MonitorOf(file.TimedEventsModel));
        LevelMap = new(file.LevelMapModel, _monitorFileObjectStorage.MonitorOf(file.LevelMapModel));
        Quests2 = new(file.Quests2Model, _monitorFileObjectStorage.MonitorOf(file.Quests2Model));
        Horses = new(file.HorsesModel, _monitorFileObjectStorage.MonitorOf(file.HorsesModel));
        HorseCustomization = new(file.HorseCustomizationModel, _monitorFileObjectStorage.MonitorOf(file.HorseCustomizationModel), Horses);
        Areas = new(file.AreasModel, _monitorFileObjectStorage.MonitorOf(file.AreasModel));
        Companions = new(file.CompanionsModel, _monitorFileObjectStorage.MonitorOf(file.CompanionsModel));
        NPCFriends = new(file.NPCFriendsModel, _monitorFileObjectStorage.MonitorOf(file.NPCFriendsModel));
        TreatPreferences = new(file.TreatPreferencesModel, _monitorFileObjectStorage.MonitorOf(file.TreatPreferencesModel));
        Harmonies = new(file.HarmoniesModel, _monitorFileObjectStorage.MonitorOf(file.HarmoniesModel));
        TaskHorses = new(file.QuestHorseModel, _monitorFileObjectStorage.MonitorOf(file.QuestHorseModel));
        Homestead = new(file.HomesteadModel, _monitorFileObjectStorage.MonitorOf(file.HomesteadModel));
        Animals = new(file.AnimalsModel, _monitorFileObjectStorage.MonitorOf(file.AnimalsModel), Horses, Companions);
        AdventurePass = new(file.AdventurePassModel, _monitorFileObjectStorage.MonitorOf(file.AdventurePassModel));
        Deliveries = new(file.DeliveriesModel, _monitorFileObjectStorage.MonitorOf(file.DeliveriesModel));
        VendorItemsController = new(local.VendorItemsModel, _monitorLocalStorage.MonitorOf(local.VendorItemsModel));
        Currency = new(_modelVirtualCurrencyStorage.CurrencyModel, _monitorVirtualCurrencyStorage.MonitorOf(_modelVirtualCurrencyStorage.CurrencyModel));
        Items = new(
            _modelVirtualItemsStorage.ItemsModel, file.ItemsModel,
            _monitorVirtualItemsStorage.MonitorOf(_modelVirtualItemsStorage.ItemsModel), _monitorFileObjectStorage.MonitorOf(file.ItemsModel));
    }
}
