/*
 * Plays the level map inside a running game and checks what its camera, markers and fog show. A
 * test starts a run, opens the map with the verbs of Atlas, sends input in screen points and
 * compares places that OnScreen projects from the world. AssertFog is the shared check for fog and
 * works at any zoom, because it projects the sheet and the things alike. A screen of 1334 by 750
 * is assumed wherever a number of points is written out.
 */
using static Bramblemane.Game.Tests.Atlas;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class LevelMapTests
{
    /// <summary>
    /// Half of the 1334 by 750 points of the screen.
    /// </summary>
    private static readonly Vector2 Middle = new(667, 375);

    [Fact]
    public void Zoom_and_drag_lead_to_the_place_of_a_task_whose_marker_tells_it()
    {
        using var run = Begin();
        var quest = Assets.Get<Quest2Asset>("Pedlar's Map");
        run.OpenMap().Picture("map new");
        var before = Markers<LevelMapMarkerQuestArea>().Length;
        // The markers are counted before the quest starts, and the map is closed and opened again
        // afterwards, so the difference of 4 comes from the quest alone.
        Owner.Quests2.StartQuest(quest, force: true);
        run.CloseMap().ReadOn().OpenMap();
        Assert.Equal(before + 4, Markers<LevelMapMarkerQuestArea>().Length);

        var cross = Markers<LevelMapMarkerQuestArea>().Single(marker => marker.SceneObject.Name == "first cross");
        var (home, whole) = (Seen(), Camera.Main!.FieldOfView);
        // The whole area is in view, so a drag of 200 points must leave the cross where it is, to
        // a tenth of a point.
        run.Drag(Middle, Middle + new Vector2(200, 0));
        Assert.InRange(Vector2.Distance(home, Seen()), 0, 0.1f);

        // Zooming goes towards the pointer: 20 notches at the cross at least halve the field of
        // view, which stops at 10 or above, while the cross stays within 12 points of its old
        // place.
        run.TurnWheel(home, 20);
        Assert.InRange(Camera.Main.FieldOfView, 10, whole / 2);
        Assert.InRange(Vector2.Distance(home, Seen()), 0, 12);
        // Once zoomed in there is land beyond the edges, so now the same gesture does move the
        // view, and the cross goes along with the finger.
        run.Drag(Middle, Middle + new Vector2(-120, 80)).Picture("map zoomed");
        Assert.InRange(Vector2.Distance(home + new Vector2(-120, 80), Seen()), 0, 20);
        Assert.InRange(Vector2.Distance(OnScreen(cross.Element.Transform.Position), Seen()), 0, 1);

        run.Tap(Seen()).Step(30).Picture("map task");
        var told = SceneLoader.FindAll<QuestTaskAreaWindow>().Single().SceneObject.GetAllInChildren<Label>().Select(label => label.Text);
        Assert.Contains(Owner.Quests2.GetOpenTasks(quest).First().Description, told);
        // Escape has to close the task window only and leave the map open below it.
        run.Press(Key.Escape);
        Assert.Equal((0, true), (Screens.NumWindowsOpen, Maps.IsOpen));

        // The marker itself already lies in screen points, while its Element lies in the world and
        // goes through OnScreen. It is a function because the place changes with each zoom and
        // drag.
        Vector2 Seen() => cross.Transform.Position.AsVector2();
    }

    [Fact]
    public void Two_fingers_pull_the_view_narrower_than_it_stays_and_never_wider_than_the_area()
    {
        using var run = Begin().OpenMap();
        var whole = Camera.Main!.FieldOfView;
        // The fingers lie this far on either side of the middle, so the gap is twice the number.
        // From 40 to 90 it grows by 100 points and the field of view shrinks by 10. Down to 10 it
        // would widen by 6 beyond the start at that rate, but must stop at the whole area.
        Touch(TouchPhase.Began, 40);
        Touch(TouchPhase.Moved, 90);
        Assert.Equal(whole - 10, Camera.Main.FieldOfView, tolerance: 0.1f);
        Touch(TouchPhase.Moved, 10);
        Assert.Equal(whole, Camera.Main.FieldOfView, tolerance: 0.1f);
        // While the fingers are down the view can be pulled in to 9, and once they are lifted it
        // goes back to 12 within 30 steps.
        Touch(TouchPhase.Moved, 300);
        Assert.Equal(9, Camera.Main.FieldOfView, tolerance: 0.1f);
        Touch(TouchPhase.Ended, 300);
        run.Step(30);
        Assert.Equal(12, Camera.Main.FieldOfView, tolerance: 0.1f);

        void Touch(TouchPhase phase, float apart)
        {
            // Both fingers are posted before the run steps, so the game gets them as a pair.
            Engine.Input.Post(new InputEvent.TouchChanged(new Touch(0, phase, Middle - new Vector2(apart, 0))));
            Engine.Input.Post(new InputEvent.TouchChanged(new Touch(1, phase, Middle + new Vector2(apart, 0))));
            run.Step(3);
        }
    }

    [Fact]
    public void The_fog_is_gone_where_the_player_has_been_and_nowhere_else_also_after_a_restart()
    {
        var folder = Directory.CreateTempSubdirectory("bramblemane-").FullName;
        var options = new RunOptions { SceneName = "Wetfoot Meadow", ProfileFolder = folder };
        string[] known = ["arrival", "Maud"];
        string[] unknown = ["Ignace", "by the footpath", "in the Saltway"];
        // The first run is disposed before the second begins, so the profile folder is all that
        // carries the cleared fog across. The second window has another shape, which must not
        // shift the fog.
        using (var run = Begin(options))
        {
            run.OpenMap();
            AssertFog(["arrival"], [.. unknown, "Maud"]);
            run.CloseMap().GoTo("Maud").OpenMap().Picture("fog walked");
            AssertFog(known, unknown);
            Assert.Equal(["signpost"], Markers<LevelMapMarkerDefault>().Select(marker => marker.SceneObject.Name));
            // Zooming and dragging move the picture of the fog, but must not change which things
            // it covers.
            run.TurnWheel(OnScreen(Rider.Transform.Position), 4).Drag(Middle, Middle + new Vector2(150, 60));
            AssertFog(known, unknown);
        }

        using (var run = Begin(options with { WindowSize = (900, 700) }))
        {
            run.OpenMap().Picture("fog restarted");
            AssertFog(known, unknown);
        }

        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_friend_with_a_wish_stays_on_the_map_when_it_can_be_granted()
    {
        using var run = Begin("Wornstone");
        var mina = Assets.Get<ActorProfile>("Mina");
        Owner.NPCFriends.Add(mina);
        Errands.Level<NPCFriendsManager>().SetQuestResources(mina);
        // With the fog cleared, the state of the wish is what decides whether Mina's marker is
        // there.
        Maps.EditorClearFog();
        AssertShown(NPCInteractionType.GiftRequestOpen);
        // Putting each wanted item in its wanted number into the inventory turns the open request
        // into a finished one.
        Owner.NPCFriends.QuestRecources(mina)!.ToList().ForEach(wanted => Owner.Items.AddItem(wanted.Key, wanted.Value));
        AssertShown(NPCInteractionType.GiftRequestFinished);

        void AssertShown(NPCInteractionType wish)
        {
            run.OpenMap().Picture($"map {wish}");
            Assert.Equal(wish, Villager("Mina").Get<CharacterOverheadSign>()!.CurrentState);
            Assert.Contains(Markers<LevelMapMarkerOverheadSignUser>(), marker => marker.SceneObject.Name == "Mina");
            run.CloseMap();
        }
    }

    [Theory]
    [InlineData(LevelMapAlignment.Vertical)]
    [InlineData(LevelMapAlignment.VerticalFlipped)]
    public void A_turned_map_has_its_fog_in_the_same_places(LevelMapAlignment alignment)
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" });
        // The run begins at the start of the game, so this listener exists before the area does.
        // While there is no level yet, the null-conditional assignment does nothing.
        using var turn = new Listener<Player.ChangedEvent>(_ => GameLevel.Instance?.SceneObject.GetInChildren<LevelMapCamera>()!.Alignment = alignment);
        run.WaitForArea().Step(30).OpenMap();
        AssertFog(["arrival"], ["Ignace", "Maud", "by the footpath"]);
        // Only the flipped map puts the rider in the right half, which proves that the alignment
        // took effect and the fog was not merely checked on an unturned map.
        Assert.Equal(alignment == LevelMapAlignment.VerticalFlipped, OnScreen(Rider.Transform.Position).X > Middle.X);
    }

    [Fact]
    public void However_maps_are_opened_and_closed_nothing_is_doubled_or_left_hidden_and_a_waiting_step_waits()
    {
        using var run = Begin();
        var signs = SceneLoader.FindAll<OverheadSign>().Count();
        var (news, hasRun) = (new List<bool>(), false);
        using var listener = new Listener<LevelMap.LevelMapEvent>(changed => news.Add(changed.Open));
        // The deeds call the managers directly as well as pressing a key, so they also come in the
        // middle of a transition, where no button might be within reach.
        Action[] deeds =
        [
            () => Maps.OpenMap(highlightWorldMap: false), () => Maps.OpenMap(highlightWorldMap: true), () => Maps.CloseMap(animate: true),
            () => Maps.CloseMap(animate: false), () => run.Press(Key.Escape), () => Travel.ShowOverWorldMap(() => Maps.CloseMap(animate: false)),
        ];
        for (var round = 0; round < 120; round++)
        {
            deeds[Chance.Source.Next(deeds.Length)]();
            run.Step(Chance.Source.Next(1, 70));
            // After 1 to 69 steps, even halfway through an animation, there must be one player
            // marker if the map says it is open and none if not.
            Assert.Equal(Maps.IsOpen ? 1 : 0, Markers<LevelMapMarkerPlayer>().Length);
        }

        // Chance may end the rounds on any screen, so running motions get time to finish before
        // Escape is tried up to three times.
        run.Step(70);
        for (var presses = 0; presses < 3 && !Screens.IsScreenFree; presses++)
        {
            run.Press(Key.Escape).Step(70);
        }

        Assert.Equal((true, true, "MainHUD,"), (Screens.IsScreenFree, Hud.IsVisible, Screens.DebugVisibleHUDs));
        Assert.Equal(signs, SceneLoader.FindAll<OverheadSign>().Count());
        // Each event is paired with the one after it. A pair of two openings would mean that a map
        // was opened twice without a closing in between.
        Assert.DoesNotContain(news.Zip(news.Skip(1)), pair => pair is (true, true));
        Assert.InRange(Vector3.Distance(Camera.Main!.Transform.Position, Rider.Transform.Position), 1, 10);

        var steps = GameLevel.Instance!.Get<SequenceManager>()!;
        run.Tap(LocalizationEnum.HUD_LEVEL_MAP);
        // The step is queued while the map is on its way. It must wait as long as the map is open
        // and for 20 steps after Escape, and then run within 3 seconds.
        steps.Enqueue(Assets.Get<SequenceOrderAsset>("New_Day_Window"), _ => hasRun = true);
        run.StepUntil(() => Maps.IsOpen).Press(Key.Escape).Step(20);
        Assert.False(hasRun);
        run.StepUntil(() => hasRun, 3);
    }

    [Fact]
    public void On_the_way_to_the_map_and_back_the_land_fills_the_picture_until_the_fog_frames_it()
    {
        const float Low = 20;
        using var run = Begin();
        // Shrinking by a negative border widens the area, so the land beyond the playable part
        // counts as land too.
        var (view, whole) = (GameLevel.Instance!.SceneObject.GetInChildren<LevelMapCamera>()!, Terrain.Current!.Area.Shrink(-Terrain.Current.Landscape!.Border));
        Maps.OpenMap(highlightWorldMap: false);
        LookUntil(() => Maps.IsOpen);
        Maps.CloseMap(animate: true);
        LookUntil(() => !Maps.IsShowing);

        void LookUntil(Func<bool> isThere)
        {
            for (; !isThere(); run.Step())
            {
                var eye = Camera.Main!.Transform.Position;
                var height = eye.Y - Rider.Transform.Position.Y;
                // From the height of the map's canvas upwards the fog has to be there, as it
                // frames the picture.
                Assert.True(eye.Y < view.CanvasPositionY || SceneLoader.FindAll<FogOfWar>().Any());
                Assert.All([Vector2.Zero, new(1334, 0), new(0, 750), new(1334, 750)], corner =>
                {
                    var way = Camera.Main.RayThrough(corner).Direction;
                    // Follows the ray through a corner down to the rider's level. With a height of
                    // 30 and a direction that falls by 0.6, the ray is 50 long. Below 20 the
                    // camera may look at the horizon, so only greater heights are checked.
                    var end = eye - (way * height / way.Y);
                    Assert.True(height < Low || (way.Y < 0 && whole.Contains(new Vector2(end.X, end.Z))), $"{height} m up");
                });
            }
        }
    }

    [Fact]
    public void Every_area_has_a_map_that_shows_all_of_it_unless_it_says_otherwise()
    {
        using var run = Begin();
        foreach (var area in Assets.AllOf<SceneAsset>().Where(area => area.HumanName.Length > 0 && area.HUD is not null))
        {
            Travel.SwitchTo(area);
            run.WaitForArea(area.Name).Step(40);
            // Windows that open on arrival would lie over the button and the map, so they are
            // closed first.
            Screens.CloseAllWindows();
            run.Step(40);
            Assert.Equal(area.LevelMap != SceneAsset.LevelMapKind.None, Hud.SceneObject.GetInChildren<HUDLevelMapButton>()!.Visible);
            if (Maps.HasMap)
            {
                Maps.EditorClearFog();
                run.OpenMap().Picture($"area {area.Name}");
                var land = Terrain.Current!.Area;
                // Two opposite corners of the area, taken at the rider's height, must both fall on
                // the screen before any zoom or drag.
                Assert.All([land.Min, land.Max], corner => Assert.True(new Rect(0, 0, 1334, 750).Contains(
                    OnScreen(new Vector3(corner.X, Rider.Transform.Position.Y, corner.Y))), area.Name));
                Assert.Single(Markers<LevelMapMarkerPlayer>());
                Assert.Equal(SceneLoader.FindAll<NPCAgentVendor>().Count(), Markers<LevelMapMarkerVendor>().Length);
            }
        }
    }

    /// <summary>Goes by what the camera sees: whether a tile of the sheet lies between it and the thing.</summary>
    private static void AssertFog(string[] clear, string[] hidden)
    {
        var sheet = SceneLoader.FindAll<FogOfWar>().Single();
        // The vertices come as triangles, three in a row, and are compared on the screen because
        // the sheet hangs between the camera and the ground.
        var faces = sheet.Get<MeshRenderer>()!.Mesh!.Vertices.Select(vertex => OnScreen(sheet.Transform.ToWorld(vertex.Position))).Chunk(3).ToArray();
        // The covered names come out in the order given, clear ones first, so a clear name under
        // fog fails as surely as a hidden one in the open.
        Assert.Equal(hidden, clear.Concat(hidden).Where(name => faces.Any(face => Covers(face, OnScreen(Verbs.Find(name)!.Transform.Position)))));

        // A point is inside if it lies on the same side of all three edges, whichever way the
        // triangle is wound. For the corners (0,0), (4,0), (0,4) the point (1,1) gives 4, 8 and 4,
        // one answer, while (5,1) gives a negative number at the second edge, so two.
        static bool Covers(Vector2[] face, Vector2 point) =>
            Enumerable.Range(0, 3).Select(side => Vector2.Cross(face[(side + 1) % 3] - face[side], point - face[side]) >= 0).Distinct().Count() == 1;
    }
}
