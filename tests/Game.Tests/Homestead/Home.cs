/*
 * Gives the homestead tests short names for the state of the running game and chainable steps for
 * playing it. Visit starts a run and waits until the player is settled in the area; the properties
 * then look things up afresh at each use, so they follow whichever run is current. The mouse steps
 * turn places in the world into points on the screen, and most of them end by letting menu and
 * camera come to rest.
 */
namespace Bramblemane.Game.Tests;

/// <summary>Lastgate, and what a player does there by the mouse.</summary>
internal static class Home
{
    public const string Yard = "Lastgate";
    public const string Kitchen = "Kitchen at Lastgate";

    /// <summary>Long enough for the menu to slide and the camera to glide.</summary>
    private const int StepsToSettle = 45;

    public static User Owner => Core.Get<UserManager>()!.LocalUser;

    public static Player Rider => GameLevel.Instance!.Player!;

    /// <summary>
    /// Fails unless the scene holds exactly one decorator, so it can be used only once a homestead
    /// area has loaded.
    /// </summary>
    public static Decorator Hand => SceneLoader.FindAll<Decorator>().Single();

    public static GridController Ground => Hand.GridController;

    public static GameRun Visit(string area = Yard, string? profile = null) =>
        GameRun.OfStart(new RunOptions { SceneName = area, ProfileFolder = profile ?? Profile.DefaultFolder }).WaitForArea().OnFoot().Step(StepsToSettle);

    public static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    public static int Spare(string item) => Owner.CountSpare(Item(item));

    /// <summary>
    /// Searches all grids, the orchard's included, and does so at each enumeration: a kept result
    /// shows later changes.
    /// </summary>
    public static IEnumerable<GridObject> Standing(string item) => Ground.Grids.SelectMany(grid => grid.Objects).Where(piece => piece.AssetData == Item(item));

    /// <summary>Gives the player one and sets it down, without the menu.</summary>
    public static PlaceableGridObject Put(string item, Vector3 position)
    {
        Owner.Items.AddItem(Item(item));
        Hand.CreateAndSelectObject(Item(item), position);
        var piece = Hand.SelectedObject!;
        // Asked before placing, so that a spot without room fails here with its name and position
        // and not in some later check.
        Assert.True(Hand.CanPlaceObject(piece), $"{item} has no room at {position}.");
        Hand.PlaceObject(piece);
        return piece;
    }

    public static GameRun LetGlide(this GameRun run) => run.Step(StepsToSettle);

    /// <summary>Celebrations and offers, one after the other.</summary>
    public static GameRun WaveWindowsAway(this GameRun run)
    {
        // Closing one window can bring up the next, so each round waits before it closes.
        for (var window = 0; window < 5; window++)
        {
            run.LetGlide();
            GameLevel.Instance!.Get<UIManager>()!.CloseAllWindows();
        }

        return run;
    }

    public static GameRun Decorate(this GameRun run) => run.Tap(LocalizationEnum.HUD_DECORATE).LetGlide();

    public static GameRun PickFromMenu(this GameRun run, string item) => run.Tap(Item(item).Category!.FullPath).LetGlide().Tap(Item(item).Id);

    public static GameRun ClickAt(this GameRun run, Vector3 position) => run.Hold(Seen(position)).LetGo().LetGlide();

    /// <summary>
    /// The drag begins at a fixed point on the screen and not at the piece, so something must
    /// already be in the hand.
    /// </summary>
    public static GameRun DragTo(this GameRun run, Vector3 position) => run.Drag(new Vector2(560, 260), Seen(position)).Step(2);

    private static Vector2 Seen(Vector3 position) => Camera.Main!.WorldToScreen(position).AsVector2();
}
