/*
 * Plays one run through the tabs of the game menu, then through the scenes stored under areas,
 * opening the shop of a vendor wherever its store is still new. TravelTo brings the run from
 * wherever the last journey ended to the next area and hands it back. Page names and stores are
 * tallied on the way and compared at the end with the MenuStates enum and the store assets, so a
 * tab or shop that can't be reached fails the test.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>One visit to everything that can be visited. It is also played in the real window, where all of it has to be drawn.</summary>
public sealed class RoundTripTests : PlayerTests
{
    [Fact]
    public void Every_menu_tab_place_and_shop_is_visited()
    {
        var folder = NewFolder();
        GameRun.MakePlayer("Mid game", folder);
        using var run = Play("Wetfoot Meadow", folder).Tap(LocalizationEnum.HUD_MENU).Step(20);
        var menu = Shown<GameMenuWindow>().Single();
        var pages = new HashSet<string>();
        foreach (var tab in menu.Transform.Find("window/page/tabs")!.Children)
        {
            run.Tap(((RectTransform)tab).WorldRect.Center).Step(30).Picture($"menu {tab.SceneObject.Name}");
            pages.Add(menu.Content!.Name);
        }

        run.Press(Key.Escape).Step(20);
        var shops = new List<StoreAsset>();
        foreach (var area in Assets.AllOf<SceneAsset>().Where(area => area.Source.File.StartsWith("areas", StringComparison.Ordinal)))
        {
            TravelTo(run, area).Picture($"place {area.Name}");
            // The array is fixed before the first shop opens, so adding to shops inside the loop
            // doesn't disturb it.
            foreach (var counter in SceneLoader.FindAll<NPCAgentVendor>().Where(counter => !shops.Contains(counter.StoreAsset)).ToArray())
            {
                var keeper = counter.SceneObject.GetInParents<ActorBehaviour>()!.Actor!.Name;
                run.AskForShop(keeper).Picture($"shop of {keeper}");
                Assert.NotEmpty(Shopping.Cells(Shown<VendorWindow>().Single()));
                shops.Add(counter.StoreAsset);
                run.Dismiss().ReadOn();
            }
        }

        // The set holds distinct content names, so two tabs with the same content count once and
        // fail here.
        Assert.Equal(Enum.GetValues<GameMenuWindow.MenuStates>().Count(state => state != GameMenuWindow.MenuStates.Undefined), pages.Count);
        Assert.Empty(Assets.AllOf<StoreAsset>().Except(shops));
    }

    /// <summary>By the map where it leads there, and else by signposts and doors, without the walks between them.</summary>
    private static GameRun TravelTo(GameRun run, SceneAsset area)
    {
        // A hop may end short of the area, so the way is worked out anew from the place reached.
        while (Atlas.Travel.CurrentSceneInfo is var from && from != area)
        {
            if (area.OverWorldMap is { CanTravelTo: true, OnlyShowWhenSceneLoaded: false })
            {
                var middle = new Vector2(Display.Width, Display.Height) / 2;
                // Drags by half the place's offset from the middle: with the middle at x 500 and
                // the place at 900, the pointer goes from 500 to 300. The tap asks for the place
                // again, since the drag may have moved it.
                run.OpenOverworld().Drag(middle, middle + ((middle - Atlas.PlaceOf(area.Name)) / 2), seconds: 0.7f);
                run.Tap(Atlas.PlaceOf(area.Name)).WaitForArea(area.Name);
            }
            else
            {
                var exit = Ways.FindExits(area).First().Transform;
                Rider.Controller.TeleportTo(exit.Position + (exit.Forward * 2));
                // The verbs are cut off once the scene changes, because the rest of them belong to
                // the place just left.
                run.Do(StoryVerbs.Travel(area).TakeWhile(_ => Atlas.Travel.CurrentSceneInfo == from), mostSeconds: 60).WaitForArea();
            }

            run.Do(StoryVerbs.ReadThrough(), mostSeconds: 60);
        }

        return run;
    }
}
