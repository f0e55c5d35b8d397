/*
 * Checks the ways from one area to another: the signpost, the button on the level map and the
 * places on the overworld. The tests prepare the player's areas, shops or windows through the
 * managers, then use the maps with the verbs of Atlas and ask SceneManager whether a trip has
 * begun. Places are looked up with PlaceOf at the moment of each tap, since the overworld moves
 * under drags and when it promotes a new place.
 */
using static Bramblemane.Game.Tests.Atlas;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class TravelTests
{
    [Fact]
    public void Neither_map_nor_signpost_leads_to_a_place_until_it_opens_and_then_the_map_shows_the_way()
    {
        using var run = Begin();
        using var ears = new Ears("LevelMap Open; Overworld OnClose");
        var village = Assets.Get<SceneAsset>("Wornstone");
        // The flag is cleared and the area locked, so that the village is shut both by its asset
        // and by the player's record.
        village.AvailableOnStart = false;
        Owner.Areas.Lock(village);
        var signpost = Verbs.Find("signpost")!;
        Assert.Contains(village.HumanName, signpost.GetAllInChildren<Label>().Select(label => label.Text));
        run.GoTo(signpost, 4).Step(30).Picture("signpost").TalkTo(signpost).Step(30).Picture("signpost shut").Tap(LocalizationEnum.APP_OK);
        // A tap on the locked village must do nothing at all: no window, no trip, and the
        // overworld stays. The tap on Wetfoot Meadow then leads back to the world.
        run.OpenOverworld().Picture("lull locked").Tap(PlaceOf("Wornstone")).Step(10);
        Assert.Equal((0, true, false), (Screens.NumWindowsOpen, Travel.IsOverWorldMapOpen, Travel.IsSwitching));
        run.Tap(PlaceOf("Wetfoot Meadow")).StepUntil(() => Screens.IsScreenFree, 2).Step(40);

        Owner.Areas.Unlock(village);
        // The flashing leads the player step by step, first to the map button on the HUD and then
        // to the button on the map that goes on to the overworld.
        Assert.True(Hud.SceneObject.GetInChildren<HUDLevelMapButton>()!.Get<UIStandardButton>()!.Flashing);
        run.OpenMap();
        Assert.True(SceneLoader.FindAll<HUDMapButton>().Single(button => button.Visible).Get<UIStandardButton>()!.Flashing);
        // This tap comes while the village is still being promoted and must not travel. Only after
        // SceneToPromote is empty does the same tap start the trip.
        run.OpenOverworld().Tap(PlaceOf("Wornstone"));
        Assert.Equal((false, false), (Maps.IsShowing, Travel.IsSwitching));
        Assert.Empty(ears.Unheard);

        run.StepUntil(() => Owner.Areas.SceneToPromote is null, 3).Step(60).Picture("lull promoted");
        // The promotion ends with the new place in the middle of the screen.
        Assert.InRange(Vector2.Distance(PlaceOf("Wornstone"), new Vector2(667, 375)), 0, 1);
        run.Tap(PlaceOf("Wornstone")).WaitForArea("Wornstone").Step(30);
        Assert.False(Travel.IsOverWorldMapOpen);
    }

    [Fact]
    public void The_map_follows_a_drag_as_far_as_there_are_places_and_a_drag_never_travels()
    {
        using var run = Begin().OpenOverworld().Picture("lull");
        Assert.DoesNotContain(SceneLoader.FindAll<OverWorldMapItem>(), item => !item.SceneInfo.OverWorldMap.CanTravelTo);
        var goal = PlaceOf("Wornstone") + new Vector2(90, 40);
        // The drag begins on a place and is quick, as a tap would be. The place must follow the
        // finger to the point, and letting go must not count as choosing it.
        run.Drag(PlaceOf("Wornstone"), goal, seconds: 0.1f);
        Assert.InRange(Vector2.Distance(PlaceOf("Wornstone"), goal), 0, 1);
        Assert.False(Travel.IsSwitching);

        var picture = SceneLoader.FindAll<SquareRenderer>().Single(square => square.SceneObject.Name == "picture").Bounds;
        foreach (var (from, to) in new[] { (new Vector2(100, 700), new Vector2(1200, 60)), (new Vector2(1200, 60), new Vector2(100, 700)) })
        {
            // Each drag is made twice to run the picture against its edge. Cut to the screen, the
            // picture must still be the whole screen, so no gap shows in any corner.
            run.Drag(from, to).Drag(from, to).Picture($"lull corner {from.X}");
            Assert.Equal(new Rect(0, 0, 1334, 750), Rect.Between(OnScreen(picture.Min), OnScreen(picture.Max)).Cut(new Rect(0, 0, 1334, 750)));
        }
    }

    [Fact]
    public void A_place_announces_the_news_of_its_own_shops_alone()
    {
        using var run = Begin("Lastgate");
        var vendors = Core.Get<VendorManager>()!;
        Owner.Areas.Lock(Assets.Get<SceneAsset>("Upper Hum"));
        run.OpenOverworld().Picture("lull news");
        Assert.Equal(["Lastgate", "Wetfoot Meadow", "Wornstone"], Announcing());

        // With the goods of all stores but one marked as seen, the single pip left must be that of
        // the place where this store is.
        Assets.AllOf<StoreAsset>().Where(store => store.Name != "Stook's Forge").ToList().ForEach(vendors.AddWholeStoreAsSeen);
        run.Press(Key.Escape).Step(60).OpenOverworld();
        Assert.Equal(["Wornstone"], Announcing());
        // A higher level brings Lastgate something new, and the pip has to appear while the
        // overworld is already open.
        Owner.Harmonies.SetLevel(Errands.Hooves, 4);
        run.Step(30);
        Assert.Equal(["Lastgate", "Wornstone"], Announcing());

        // A pip announces only while its sprite named news is active. The names are sorted, so the
        // order in which the scene yields them does not matter.
        static IEnumerable<string> Announcing() => SceneLoader.FindAll<SaltStoneOverWorldPip>()
            .Where(pip => pip.SceneObject.GetAllInChildren<SpriteRenderer>().Any(sprite => sprite.SceneObject.Name == "news" && sprite.IsActiveAndEnabled))
            .Select(pip => pip.SceneObject.Name)
            .Order();
    }

    [Theory]
    [InlineData("Introduction to the map", LocalizationEnum.HUD_LEVEL_MAP)]
    [InlineData("Introduction to travel", LocalizationEnum.HUD_OVERWORLD)]
    public void The_entrance_of_a_map_button_opens_its_map_and_leaves_the_HUD_behind(string window, LocalizationEnum button)
    {
        using var run = Begin();
        Screens.OpenWindow(Assets.Get<WindowHandle>(window));
        run.Step(140).Tap(button).Step(90);
        Assert.Equal((0, true), (Screens.NumWindowsOpen, button == LocalizationEnum.HUD_LEVEL_MAP ? Maps.IsOpen : Travel.IsOverWorldMapOpen));
        // The same close button leaves both the level map and the overworld.
        run.CloseMap();
        Assert.True(Hud.IsVisible);
    }
}
