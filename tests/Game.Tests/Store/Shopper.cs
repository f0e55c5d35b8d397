namespace Bramblemane.Game.Tests;

/// <summary>What the tests of the store and the pass do again and again.</summary>
internal static class Shopper
{
    public static readonly DateTime FirstDay = new(2026, 3, 14, 9, 0, 0, DateTimeKind.Utc);

    public static User Owned => Core.Get<UserManager>()!.LocalUser;

    public static IAPManager Store => Core.Get<IAPManager>()!;

    public static AdventurePassManager Pass => Core.Get<AdventurePassManager>()!;

    public static UIManager Interface => Core.Get<UIManager>()!;

    public static (int Coins, int Gems) Money => (Owned.Currency.Soft, Owned.Currency.Hard);

    /// <summary>Starts the game in the stable, the smallest of the areas.</summary>
    public static GameRun Begin(string? folder = null, double day = 0, bool withTutorial = false, string area = "Stable at Lastgate")
    {
        var options = new RunOptions { SceneName = area, TestStart = FirstDay.AddDays(day) };
        var run = GameRun.OfStart(folder is null ? options : options with { ProfileFolder = folder }).WaitForArea();
        Set("The free sample is due", withTutorial);
        return run;
    }

    /// <summary>Opens the account so long before <see cref="FirstDay"/> that all the pocket money has come.</summary>
    public static void SaveUp(string folder) => new PlayerRun(folder, clock: FirstDay.AddDays(-21)).Dispose();

    public static void Set(string flag, bool value) => Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterBool>(flag), value);

    public static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    public static int Count(string item) => Owned.Items.NumberOfItem(Item(item));

    public static T? Open<T>()
        where T : Window => SceneLoader.FindAll<T>().FirstOrDefault(window => !window.SceneObject.IsDoomed);

    public static bool Shows(string text) => SceneLoader.FindAll<Label>().Any(label => label.IsActiveAndEnabled && label.Text == text);

    public static GameRun WaitFor<T>(this GameRun run)
        where T : Window => run.StepUntil(() => Open<T>() is not null, what: typeof(T).Name);

    public static GameRun WaitUntilClosed<T>(this GameRun run)
        where T : Window => run.StepUntil(() => Open<T>() is null, what: $"the end of {typeof(T).Name}");

    /// <summary>Lets the window settle and keeps a picture of it.</summary>
    public static GameRun Look(this GameRun run, string name) => run.Step(40).Picture(name);

    /// <summary>Presses the price in real money of the open buy window, and says yes at the desk.</summary>
    public static GameRun PayAtTheDesk(this GameRun run) => run.Tap("pay money").Tap(LocalizationEnum.STORE_DESK_TAKE).WaitUntilClosed<IAPBuyWindow>();

    public static GameRun BuyGems(this GameRun run) => run.Tap(LocalizationEnum.STORE_TAB_CURRENCY).Tap(LocalizationEnum.PRODUCT_GEM_BAG)
        .PayAtTheDesk().Tap(LocalizationEnum.APP_OK);

    public static GameRun Unwrap(this GameRun run, string picture)
    {
        run.WaitFor<AdventurePassRewardSequenceWindow>().Step(30).Tap("next").Step(150).Picture(picture);
        return run.Tap("next").WaitUntilClosed<AdventurePassRewardSequenceWindow>();
    }

    /// <summary>A player who is logged in, with store and season but without a world.</summary>
    public static PlayerRun LogIn(string folder, double day = 0)
    {
        var player = new PlayerRun(folder, clock: FirstDay.AddDays(day));
        Assert.True(player.Ask<bool>(Store.Initialize));
        Assert.True(player.Ask<bool>(Pass.LoadAdventurePass));
        return player;
    }
}
