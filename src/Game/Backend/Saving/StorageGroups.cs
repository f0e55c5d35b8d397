/*
 * Sorts the player's models into five groups by where their data is kept, and gives each group a
 * collection that handles it. A group is a plain object whose fields start with fresh models, so
 * defaults exist before anything is loaded. Its `Stored` keys are unique within the group. The
 * matching `DataCollection` subclass takes the group object, passes it to the base constructor
 * with its own file name, and adds a label through `Id`. Caller and collection therefore hold the
 * same models, not two sets.
 */
namespace Bramblemane.Game;

/// <summary>What stays on this device.</summary>
public sealed class UserDataLocalStorage
{
    /// <summary>
    /// The key is a string of its own, so renaming the field or its type leaves it as it is.
    /// </summary>
    [Stored("settings_1")]
    public SettingsModel SettingsModel = new();

    [Stored("storage_local_1")]
    public StorageModelLocal StorageLocalModel = new();

    [Stored("IAP_local_1")]
    public IAPLocalModel IAPLocalModel = new();

    [Stored("vendor_items_1")]
    public VendorItemsModel VendorItemsModel = new();

    [Stored("time_1")]
    public TimeModel TimeModel = new();

    [Stored("profile_1")]
    public ProfileModel ProfileModel = new();

    [Stored("account_1")]
    public AccountModel AccountModel = new();
}

/// <summary>What the server keeps record by record.</summary>
public sealed class UserDataKeyValueStorage
{
    [Stored("customization_3")]
    public CustomizationModel CustomizationModel = new();

    [Stored("subscription_1")]
    public SubscriptionModel SubscriptionModel = new();

    [Stored("iap_1")]
    public IAPModel IAPModel = new();

    [Stored("rewardpackage_1")]
    public RewardPackageModel RewardPackageModel = new();
}

/// <summary>What the server keeps as one file: most of the player's progress.</summary>
public sealed class UserDataFileObjectStorage
{
    [Stored("spawns_1")]
    public SpawnsModel SpawnsModel = new();

    [Stored("respawns_1")]
    public RespawnModel RespawnModel = new();

    [Stored("timed_events_1")]
    public TimedEventsModel TimedEventsModel = new();

    [Stored("horse_customization_1")]
    public HorseCustomizationModel HorseCustomizationModel = new();

    [Stored("levelmap_1")]
    public LevelMapModel LevelMapModel = new();

    /// <summary>
    /// Field and type carry a 2 that the key lacks; go by the key when looking for this model in
    /// stored data.
    /// </summary>
    [Stored("quests_1")]
    public Quests2Model Quests2Model = new();

    [Stored("storage_1")]
    public StorageModel StorageModel = new();

    [Stored("horses_1")]
    public HorsesModel HorsesModel = new();

    [Stored("areas_1")]
    public AreasModel AreasModel = new();

    [Stored("companions_1")]
    public CompanionsModel CompanionsModel = new();

    [Stored("friends_1")]
    public NPCFriendsModel NPCFriendsModel = new();

    [Stored("treat_preferences_1")]
    public TreatPreferencesModel TreatPreferencesModel = new();

    [Stored("harmonies_1")]
    public HarmoniesModel HarmoniesModel = new();

    /// <summary>
    /// Three names meet here: the field and the key speak of quest horses, the type of task horses.
    /// </summary>
    [Stored("quest_horses_1")]
    public TaskHorseModel QuestHorseModel = new();

    [Stored("homestead_1")]
    public HomesteadModel HomesteadModel = new();

    [Stored("animals_1")]
    public AnimalsModel AnimalsModel = new();

    [Stored("adventure_pass_1")]
    public AdventurePassModel AdventurePassModel = new();

    [Stored("deliveries_1")]
    public DeliveriesModel DeliveriesModel = new();

    /// <summary>
    /// The key `items_1` also stands in `UserDataVirtualItemsStorage`, for another type. A key
    /// alone thus does not identify a model; the group belongs to it.
    /// </summary>
    [Stored("items_1")]
    public ItemsFileObjectModel ItemsModel = new();
}

/// <summary>Balances; the server hears of changes, not of sums.</summary>
public sealed class UserDataVirtualCurrencyStorage
{
    [Stored("currency_1")]
    public VirtualCurrencyModel CurrencyModel = new();
}

/// <summary>The inventory; the server hears of changes, not of sums.</summary>
public sealed class UserDataVirtualItemsStorage
{
    [Stored("items_1")]
    public ItemsModel ItemsModel = new();
}

public sealed class MonitorUserDataLocalStorage(UserDataLocalStorage models) : DataCollection(FileName, models)
{
    /// <summary>
    /// Has to be a constant or static: the base constructor call above uses it before the instance
    /// exists, where instance members are out of reach.
    /// </summary>
    public const string FileName = "user_local_2";

    public override string Id() => "Local Storage";
}

public sealed class MonitorUserDataKeyValueStorage(UserDataKeyValueStorage models) : DataCollection(FileName, models)
{
    public const string FileName = "user_kvp_2";

    public override string Id() => "Key Value";
}

public sealed class MonitorUserDataFileObjectStorage(UserDataFileObjectStorage models) : DataCollection(FileName, models)
{
    /// <summary>
    /// Differs from the file names of the other four groups, which keeps their data apart.
    /// </summary>
    public const string FileName = "user_file_2";

    public override string Id() => "File Storage";
}

public sealed class MonitorUserDataVirtualCurrencyStorage(UserDataVirtualCurrencyStorage models) : DataCollection(FileName, models)
{
    public const string FileName = "user_vctrans_2";

    public override string Id() => "Virtual Currency";
}

public sealed class MonitorUserDataVirtualItemsStorage(UserDataVirtualItemsStorage models) : DataCollection(FileName, models)
{
    public const string FileName = "user_vitrans_2";

    /// <summary>
    /// A separate text from `FileName`; changing one does not change the other.
    /// </summary>
    public override string Id() => "Virtual Items";
}
