/*
 * Gives the shop tests short steps that can be chained, each of which lets the game run on long
 * enough for its windows to settle. Arrive starts the run, AskForShop or Visit opens a shop, and
 * Choose, Pay and Dismiss carry a purchase through. The other helpers read the account and the
 * screen.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>A customer in Wornstone.</summary>
internal static class Shopping
{
    public static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    public static int Count(string item) => Owner.Items.NumberOfItem(Item(item));

    /// <summary>
    /// Also serves as a check: Single throws when no such component is active, and when more than
    /// one is.
    /// </summary>
    public static T Shown<T>()
        where T : Component => SceneLoader.FindAll<T>().Single(component => component.IsActiveAndEnabled);

    public static string[] Cells(Component screen) => [.. screen.SceneObject.GetAllInChildren<UIItemController>().Select(cell => cell.Item!.Name)];

    public static bool Says(LocalizationEnum key) =>
        SceneLoader.FindAll<Label>().Any(label => label.IsActiveAndEnabled && label.Text == new LocalizationKey(key).Text);

    /// <summary>
    /// Pass a folder to come back to the same player in a later run.
    /// </summary>
    public static GameRun Arrive(string? folder = null)
    {
        var options = new RunOptions { SceneName = "Wornstone" };
        return Begin(folder is null ? options : options with { ProfileFolder = folder }).Step(30);
    }

    public static GameRun AskForShop(this GameRun run, string keeper) => run.TalkTo(keeper).Answer(LocalizationEnum.SHOP_SHOW_ME).Step(40);

    /// <summary>Without the walk and the talk.</summary>
    public static GameRun Visit(this GameRun run, string store)
    {
        Screens.OpenWindow<StoreWindow>(Assets.Get<WindowHandle>("Shop"), window => window.SetupStore(Assets.Get<StoreAsset>(store)));
        return run.Step(40);
    }

    /// <summary>
    /// Taps the name that the player reads, which may differ from the asset's name used in the
    /// tests.
    /// </summary>
    public static GameRun Choose(this GameRun run, string item) => run.Tap(Item(item).HumanName).Step(30);

    /// <summary>
    /// Waits for the spinner to go, whether the purchase succeeded or failed, so the outcome can be
    /// checked straight afterwards.
    /// </summary>
    public static GameRun Pay(this GameRun run) => run.Tap("pay coins").StepUntil(() => !SceneLoader.FindAll<LoadingSpinnerWindow>().Any()).Step(40);

    /// <summary>Goes on from a celebration or a message.</summary>
    public static GameRun Dismiss(this GameRun run) => run.Press(Key.Escape).Step(20);
}
