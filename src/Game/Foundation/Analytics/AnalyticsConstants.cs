/*
 * Holds the exact strings that end up in the analytics log, grouped by the place they take in a
 * report. A name from Events goes to AnalyticsHelper.Event together with pairs named by Keys,
 * whose texts can come from Values; Property holds the keys for SetProperty instead.
 * AnalyticsHelper imports this class with using static and so writes Events, Keys and Property
 * without the outer name. Only the strings are logged, so renaming a constant along with its uses
 * leaves the reports as they are. Constants are compiled into their callers: an assembly that uses
 * them must be rebuilt after a change.
 */
namespace Bramblemane.Game;

/// <summary>The words in which <see cref="AnalyticsHelper"/> reports. Reports are compared over years, so none may change.</summary>
public static class AnalyticsConstants
{
    /// <summary>What the player looks at.</summary>
    public static class Screens
    {
        public const string Splash = "Splash";
    }

    /// <summary>The names of events, by what they are about.</summary>
    public static class Events
    {
        public static class SceneManager
        {
            /// <summary>
            /// Written by SetScreen, which puts the same screen name under both screen_name and
            /// screen_class.
            /// </summary>
            public const string ScreenView = "screen_view";
            public const string SceneLoadTime = "scene_load_time";
            public const string StartupLoadTime = "startup_load_time";
            public const string SceneAverageFps = "scene_avg_fps";
        }

        public static class Window
        {
            public const string Open = "open_window";
            public const string Close = "close_window";
        }

        public static class AnimalAction
        {
            public const string Added = "animal_added";
            public const string Removed = "animal_removed";
        }

        public static class Quests
        {
            /// <summary>
            /// Quest events end in the bare verb, as in quest_start, while those of IdleQuest end
            /// in a past form, as in idle_quest_started. A filter on one ending misses the other.
            /// </summary>
            public const string Start = "quest_start";
            public const string Finish = "quest_finish";
            public const string Progress = "quest_progress";
            public const string Request = "quest_request";
        }

        public static class Multiplayer
        {
            public const string RoomCreate = "mp_room_created";
            public const string RoomJoined = "mp_room_joined";
        }

        public static class PlayerAction
        {
            public const string UsedEmote = "used_emote";
            public const string UsedEmoji = "used_emoji";
            /// <summary>
            /// HorseAction has a constant of the same C# name with the string
            /// horse_apply_customization, so the class chosen at the call decides which event is
            /// logged.
            /// </summary>
            public const string ApplyCustomization = "apply_customization";
            public const string BoughtItem = "bought_item";
        }

        public static class NPC
        {
            /// <summary>
            /// Befriended also exists in HorseAction and CompanionAction. The class name is not
            /// part of the string, so the prefixes npc_, horse_ and companion_ are what keep the
            /// three apart in the log.
            /// </summary>
            public const string Befriended = "npc_befriended";
            public const string Gift = "npc_gift";
        }

        public static class Vendor
        {
            public const string OpenShop = "vendor_open_shop";
            public const string CloseShop = "vendor_close_shop";
        }

        public static class HorseAction
        {
            public const string Changed = "horse_changed";
            public const string Befriended = "horse_befriended";
            public const string Spooked = "horse_spooked";
            public const string ApplyCustomization = "horse_apply_customization";
            public const string Bred = "horse_bred";
        }

        public static class SpawnAction
        {
            public const string SpawnResults = "spawn_results";
        }

        public static class CompanionAction
        {
            public const string Befriended = "companion_befriended";
            public const string Changed = "companion_changed";
        }

        public static class Items
        {
            public const string PickedUp = "item_picked_up";
            public const string Crafted = "item_crafted";
            /// <summary>
            /// Lacks the item_ prefix of its three neighbours, so a search by that prefix does not
            /// find it.
            /// </summary>
            public const string DecorationPlaced = "decoration_placed";
            public const string Used = "item_used";
        }

        public static class AnimalFriendship
        {
            /// <summary>
            /// A complete event name, unlike Harmony.LevelUp, to which a level is appended.
            /// </summary>
            public const string LevelUp = "friendship_level_up";
            public const string MountQuestStarted = "mount_quest_started";
            public const string MountQuestFinished = "mount_quest_finished";
            /// <summary>
            /// This and the next two share the beginning friendship_action_ and differ only in the
            /// outcome at the end, so a match on the beginning counts all three.
            /// </summary>
            public const string FriendshipNoScore = "friendship_action_no_score";
            public const string FriendshipScore = "friendship_action_score";
            public const string FriendshipHighestLevel = "friendship_action_highest_level";
            public const string TimeInDialogue = "time_dialogue";
        }

        public static class IdleQuest
        {
            public const string IdleQuestStarted = "idle_quest_started";
            public const string IdleQuestCollected = "idle_quest_collected";
            public const string IdleQuestFinished = "idle_quest_finished";
        }

        public static class Backend
        {
            public const string ServerLogin = "server_login";
            public const string CDNTime = "backend_cdn_time";
            public const string FunctionTime = "backend_function_time";
            /// <summary>
            /// From here on the strings are bare function names, without the backend_ prefix of the
            /// two events above. FunctionTime at the front of the C# names only groups them and is
            /// not logged.
            /// </summary>
            public const string FunctionTimeGetServerTime = "get_server_time";
            public const string FunctionTimeUpdatePlayerName = "update_player_name";
            public const string FunctionTimeRegisterPushIOS = "register_push_ios";
            public const string FunctionTimeRegisterPushAndroid = "register_push_android";
            public const string FunctionTimeGetInviteCode = "get_invite_code";
            public const string FunctionTimeGetFriends = "get_friends";
            public const string FunctionTimeAddFriend = "add_friend";
            public const string FunctionTimeAddCurrency = "add_currency";
            public const string FunctionTimeCreateReportTicket = "create_report_ticket";
            public const string FunctionTimeAddItems = "add_items";
            public const string FunctionTimeCollectDailyQuest = "collect_daily_quest";
            public const string FunctionTimeCollectDailyCurrency = "collect_daily_currency";
            public const string FunctionTimeCollectOneTimeCurrency = "collect_one_time_currency";
            public const string FunctionTimeCollectKOVAAdCurrency = "collect_kova_ad_currency";
            public const string FunctionTimeBuyAPLevels = "buy_ap_levels";
            public const string FunctionTimeGateKeeper = "gatekeeper";
            public const string FunctionTimeCollectHarmonyProgression = "collect_harmony_progression";
            public const string FunctionTimeGetNews = "get_news";
            public const string FunctionTimeGetCatalogStore = "get_catalog_store";
            public const string FunctionTimeGetCatalog = "get_catalog";
            public const string FunctionTimeCollectAdventurePassReward = "collect_adventure_pass_reward";
            public const string FunctionTimeCanBuyAdventurePass = "can_buy_adventure_pass";
            public const string FunctionTimePurchaseAdventurePassLevels = "purchase_adventure_pass_levels";
            /// <summary>
            /// Differs from the string above by a single letter, and buy_ap_levels is a third name
            /// of its own. Compare whole strings here, because a search for this one also finds the
            /// plural.
            /// </summary>
            public const string FunctionTimePurchaseAdventurePassLevel = "purchase_adventure_pass_level";
            public const string FunctionTimeSetStatistics = "set_statistics";
            public const string FunctionTimeGetExperiments = "get_experiments";
            public const string FunctionTimeCollectRewardPackage = "collect_reward_package";
            /// <summary>
            /// The string cannot be worked out from the C# name, so search the log for
            /// use_adventure_pass_level_token.
            /// </summary>
            public const string FunctionTimeUseTokens = "use_adventure_pass_level_token";
            public const string FunctionTimeSwapItemWithTicket = "swap_item_with_ticket";
            public const string FunctionTimeGetUserInventory = "get_user_inventory";
        }

        public static class IAP
        {
            public const string StoreOpen = "iap_store_open";
            public const string StoreClose = "iap_store_close";
            public const string BuyWindowOpen = "iap_buy_window_open";
            public const string BuyWindowClose = "iap_buy_window_close";
            public const string PopupOfferOpen = "iap_popup_offer_open";
            /// <summary>
            /// The string says more than the C# name: its ending no_buy limits it to an offer that
            /// was closed without a purchase.
            /// </summary>
            public const string PopupOfferClose = "iap_popup_offer_close_no_buy";
            public const string FreeCurrencyClaimed = "iap_free_currency_claimed";
            public const string FreeOneTimeCurrencyClaimed = "iap_free_onetime_currency_claimed";
            /// <summary>
            /// Written by AnalyticsHelper.TransactionStarted with the product id as item_name.
            /// </summary>
            public const string PurchaseStarted = "iap_purchase_started";
            /// <summary>
            /// Has no iap_ prefix, so a filter on that prefix misses it. Both overloads of
            /// TransactionSuccessful write it: a gem purchase carries item_name, value, currency,
            /// type and affiliation, one for real money only type and popup_id. A sum over value
            /// therefore covers gems alone.
            /// </summary>
            public const string Purchase = "purchase";
            /// <summary>
            /// Shared by both overloads of TransactionFailed. Gems give item_name, error_message
            /// and affiliation, real money gives only popup_id, so the parameters tell the two
            /// apart.
            /// </summary>
            public const string PurchaseFailed = "iap_purchase_failed";
        }

        public static class Harmony
        {
            /// <summary>
            /// Complete as it stands, while LevelUp is only a beginning: with level 7 it becomes
            /// harmony_level_up_7, which makes each level an event of its own.
            /// </summary>
            public const string LevelChanged = "harmony_level_changed";

            /// <summary>Followed by the level.</summary>
            public const string LevelUp = "harmony_level_up_";
        }

        public static class Misc
        {
            public const string BetaGiftWindowClose = "beta_gift_close";
            public const string Survey = "survey";
            public const string AgeSet = "age_set";
        }

        public static class AdventurePass
        {
            /// <summary>
            /// The pass is shortened to ap_ in these events, while the function names in Backend
            /// spell out adventure_pass, except for buy_ap_levels.
            /// </summary>
            public const string Purchased = "ap_purchased";
            public const string UnlockedLevel = "ap_unlocked_level";
            public const string ClaimedLevel = "ap_claimed_level";
            public const string OpenWindow = "ap_open_window";
        }

        public static class CommunityQuest
        {
            public const string WindowOpen = "community_quest_window_open";
        }

        public static class Ads
        {
            public const string Started = "ad_started";
            public const string Viewed = "ad_viewed";
        }

        public static class XPromo
        {
            public const string Shown = "xpromo_shown";
            public const string Clicked = "xpromo_clicked";
        }

        public static class PushNotifications
        {
            public const string AllowChannel = "pushnotification_allow_channel";
        }
    }

    /// <summary>The names of parameters.</summary>
    public static class Keys
    {
        /// <summary>
        /// Filled by the TimedEventStop overload that takes an id. The other overload leaves it
        /// out, and its timings differ only by event name.
        /// </summary>
        public const string Id = "id";
        public const string Id2 = "id2";
        public const string PopupId = "popup_id";
        /// <summary>
        /// TransactionSuccessful puts the price here as a double. AnalyticsHelper also widens other
        /// numbers before writing: a float becomes a double, and an int 5 becomes a 64-bit 5.
        /// </summary>
        public const string Value = "value";
        public const string Type = "type";
        public const string Source = "source";
        public const string Rarity = "rarity";
        public const string Level = "level";
        public const string Reason = "reason";
        public const string PercentDone = "percent_done";
        public const string Reward = "reward";
        public const string RewardAmount = "reward_amount";
        public const string Name = "name";
        public const string Location = "location";
        public const string Amount = "amount";
        public const string SpawnTime = "spawn_time";
        public const string Resources = "resources";
        public const string Personality = "personality";
        /// <summary>
        /// The seven constants from here to TreatThiefType drop the word Type in their strings, as
        /// in ground_loot, whereas AdType keeps it as ad_type.
        /// </summary>
        public const string GroundLootType = "ground_loot";
        public const string HorseType = "horse";
        public const string CompanionType = "companion";
        public const string LootContainerType = "loot_container";
        public const string FruitPlantType = "fruit_plant";
        public const string TrapType = "trap";
        public const string TreatThiefType = "treat_thief";
        public const string Tier = "tier";
        public const string FriendshipLevel = "friendship_level";
        public const string ElapsedSeconds = "elapsed_seconds";
        /// <summary>
        /// The one key in camel case, unlike elapsed_seconds. TimedEventStop stops the watch first
        /// and then stores its whole milliseconds, so 1.5 seconds is logged as 1500.
        /// </summary>
        public const string ElapsedMilliseconds = "elapsedMilliseconds";
        public const string ErrorCode = "error_code";
        public const string ErrorMessage = "error_message";
        public const string Age = "age";
        public const string AdType = "ad_type";
        /// <summary>
        /// AnalyticsHelper puts this pair in front of the others once Initialize has run; before
        /// that, and after its statics are reset, events go without it. Callers should not pass it
        /// themselves, because pairs are joined without removing duplicates and the name would
        /// appear twice.
        /// </summary>
        public const string SessionId = "session_id";
        public const string ScreenName = "screen_name";
        public const string ScreenClass = "screen_class";
        public const string ItemName = "item_name";
        public const string Currency = "currency";
        /// <summary>
        /// Goes with gem purchases, successful or failed. Its value is Unknown until Initialize has
        /// run and then the platform name from Environment.OSVersion, such as Win32NT.
        /// </summary>
        public const string Affiliation = "affiliation";
    }

    /// <summary>What is known of the player.</summary>
    public static class Property
    {
        public const string EventBalance = "event_token_balance";
        public const string HardBalance = "hard_balance";
        /// <summary>
        /// The string says coins although the C# name pairs it with HardBalance, so a search of the
        /// reports for soft does not find it.
        /// </summary>
        public const string SoftBalance = "coins_balance";
        public const string HarmonyLevel = "harmony_level";
        public const string HarmonyPoints = "harmony_points";
        public const string MainQuest = "current_main_quest";
        public const string SeasonPassLevel = "season_pass";
        /// <summary>
        /// Initialize sets this only when the player id is not empty; with an empty one it leaves
        /// the property untouched instead of blanking it.
        /// </summary>
        public const string PlayerId = "player_id";
        public const string Environment = "environment";
        public const string FirstLogin = "first_login_timestamp";
    }

    /// <summary>Values of parameters.</summary>
    public static class Values
    {
        public const string MountType = "Mount";
        /// <summary>
        /// Capitalised, while Keys.CompanionType is the lower-case companion. An exact comparison
        /// treats them as different, so the two constants cannot replace each other.
        /// </summary>
        public const string CompanionType = "Companion";
        public const string Minor = "Minor";
        public const string Major = "Major";
        public const string Free = "free";
        public const string Premium = "premium";
        public const string Menu = "menu";
        public const string RewardedVideo = "RewardedVideo";
        /// <summary>
        /// Yes and No are texts. AnalyticsHelper passes a bool on unchanged, so a report that
        /// expects these words needs the constants and not true or false.
        /// </summary>
        public const string Yes = "Yes";
        public const string No = "No";
        public const string IgnoredTreat = "Ignored RLGR";
        /// <summary>
        /// Logged as Bait finished, so a search of the reports for the word treat does not find it.
        /// </summary>
        public const string TreatFinished = "Bait finished";
    }
}
