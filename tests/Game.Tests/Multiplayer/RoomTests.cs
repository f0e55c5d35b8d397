/*
 * Plays a game together with RoomGuests, members without a game of their own that send and hear
 * room messages through the same server. The game runs under test on one thread, while server and
 * guests answer in real time, so the tests wait with Until and not with StepUntil wherever an
 * answer must arrive by itself. Meet brings the player and a guest into one room, the guest says
 * Spawn, StreamRecord or DestroyView, and the test looks at the replicas that the game makes of
 * them. The later tests deal with floods, lost servers and hosts that answer nonsense.
 */
using Bramblemane.Protocol;
using Bramblemane.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.SignalR;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Protocol.RoomMessage;

namespace Bramblemane.Game.Tests;

#pragma warning disable xUnit1031 // A run has one thread, so its tests wait for the server instead of awaiting it.

public sealed class RoomTests : PlayerTests
{
    /// <summary>
    /// How far the mirror image stands from what it repeats, so that the two do not lie inside each
    /// other.
    /// </summary>
    private static readonly Vector3 Aside = new(-2.5f, 0, 0);

    private static MultiplayerManager Rooms => Core.Get<MultiplayerManager>()!;

    /// <summary>
    /// Searches the scene anew at each use, so it can be asked again while waiting.
    /// </summary>
    private static NetworkHusk[] Replicas => [.. SceneLoader.FindAll<NetworkHusk>()];

    [Fact]
    public void A_friend_is_added_by_code_and_met_in_the_room_that_the_tab_lists()
    {
        using var run = Begin();
        using var friend = new RoomGuest(run.Server.Url, "Bo");
        friend.Ask<object>(new Request.UpdateDisplayName("3 4 5"));
        run.Tap(LocalizationEnum.HUD_MENU).Tap(LocalizationEnum.FRIENDS_TAB).Step(30).Picture("no friends");
        run.Tap(LocalizationEnum.FRIENDS_HOW).Step(30).Picture("how it works").Press(Key.Escape);
        run.Tap(LocalizationEnum.FRIENDS_YOUR_CODE).Step(30).Picture("own code");
        // The code is read off the screen, as a friend would be told it. Only one side has added
        // the other so far, which is why the tab shows the friendship as pending.
        friend.Ask<object>(new Request.AddFriend(Verbs.ReadLabel("code")));
        run.Press(Key.Escape).Step(10);
        Assert.True(Shows(LocalizationEnum.FRIEND_PENDING));

        // Seven digits are too few for the button named done to appear. With the next two it is
        // there, and the code of zeros is refused.
        run.Tap(LocalizationEnum.FRIENDS_ADD).Do(Verbs.Type("0000000"));
        Assert.Null(Widget.FindPlace("done"));
        run.Do(Verbs.Type("00")).Tap("done").Step(30);
        Assert.True(Shows(LocalizationEnum.FRIENDS_NOT_ADDED));

        var room = friend.Create()!.Room;
        run.Tap(LocalizationEnum.APP_OK);
        // Typing goes on from what is already in the boxes, so the refused code has to be deleted
        // first.
        for (var digit = 0; digit < 8; digit++)
        {
            run.Press(Key.Backspace);
        }

        // A hand on the keyboard slips now and then.
        Engine.Input.Post(new InputEvent.TextTyped(friend.Code[..3] + "x-9"));
        // One Backspace is enough after the slip, because the letter and the dash are not taken
        // and only the 9 is.
        run.Step().Press(Key.Backspace);
        Engine.Input.Post(new InputEvent.TextTyped(friend.Code[3..]));
        run.Step().Picture("keypad").Press(Key.Enter).Tap(LocalizationEnum.APP_OK).Step(30).Picture("a room");
        Assert.True(Shows(LocalizationEnum.FRIEND_JOIN, MultiplayerGameMenu.GenerateRoomName(PlayerNames.Get(), room)));
        run.Tap(LocalizationEnum.ROOM_JOIN).Step(10);
        // The friend made the room and came first, so the player is actor 2 and gets a colour from
        // the friend.
        friend.Connection.SetProperty(2, NetworkConst.PropPlayerColor, 1);
        Until(run, () => Rooms.Room!.LocalPlayer.ColorIndex == 1).Step(30).Picture("in the room");
        Assert.Equal([friend.PlayerId, Core.Get<BackendManager>()!.BackendId], Rooms.Room!.Players.Select(player => player.UserId));

        // One name changes at the guest and one in the game, and the list of members has to follow
        // both.
        friend.Ask<object>(new Request.UpdateDisplayName("6 7 8"));
        Owner.Profile.SetName(9, 10, 11);
        Until(run, () => ((string[])["6 7 8", "9 10 11"]).All(name => MenuTests.Shows(PlayerNames.Get().FullNameFrom(name)))).Picture("renamed");

        run.Tap(LocalizationEnum.FRIENDS_RENAME).WaitFor<NamingWindow>().Step(30);
        // The friend leaves while the naming window lies over the list. The player takes over as
        // master of the room, and the friend's name must be gone when the window closes.
        friend.Connection.Leave();
        Until(run, () => Rooms.Room!.IsMasterClient).Press(Key.Escape).WaitUntilClosed<NamingWindow>();
        Assert.False(MenuTests.Shows(PlayerNames.Get().FullNameFrom("6 7 8")));
        // Leaving the room and closing the menu must end the connection as well.
        run.Tap(LocalizationEnum.ROOM_LEAVE).Press(Key.Escape).Step(30);
        Assert.Equal((false, false), (Rooms.InRoom, Rooms.IsConnected));
    }

    [Fact]
    public void Enter_adds_the_friend_whose_code_was_typed_whatever_was_clicked_before()
    {
        using var run = Begin();
        using var friend = new RoomGuest(run.Server.Url, "Bo");
        run.Tap(LocalizationEnum.HUD_MENU).Tap(LocalizationEnum.FRIENDS_TAB).Tap(LocalizationEnum.FRIENDS_ADD);
        Engine.Input.Post(new InputEvent.TextTyped(friend.Code));
        // The click moves the focus back to the first box, and typing the same digit there leaves
        // the code as it was. Enter must still send the whole code.
        run.Step().Tap("box 1").Do(Verbs.Type(friend.Code[..1])).Press(Key.Enter).Step(30);
        Assert.True(Shows(LocalizationEnum.FRIENDS_ADDED));
    }

    [Fact]
    public void Rooms_that_friends_open_and_leave_come_and_go_under_the_eyes_and_the_hand_of_the_player()
    {
        using var run = Begin();
        using RoomGuest ada = new(run.Server.Url, "Ada"), bo = new(run.Server.Url, "Bo");
        foreach (var friend in new[] { ada, bo })
        {
            // Each side adds the other, so the friendship is complete and rooms can show up in the
            // tab.
            Core.Require<BackendManager>().GetInviteCode((_, code) => friend.Ask<object>(new Request.AddFriend(code!)));
            Core.Require<BackendManager>().AddFriend(friend.Code, _ => { });
        }

        run.Step(30).Tap(LocalizationEnum.HUD_MENU).Tap(LocalizationEnum.FRIENDS_TAB).Step(30);
        Assert.Null(Widget.FindPlace("join"));
        run.Tap(LocalizationEnum.FRIENDS_RENAME).WaitFor<NamingWindow>().Step(30);
        // The naming window was opened from the tab, and as long as it is there the game must not
        // hold a connection.
        Assert.False(Rooms.IsConnected);
        run.Press(Key.Escape).WaitUntilClosed<NamingWindow>();
        var room = ada.Create()!.Room;
        // The finger goes down on the button of Ada's room and stays there while Bo's room comes
        // and goes in the list. Letting go must still join Ada's room, although the list changed
        // in between.
        Until(run, () => Widget.FindPlace("join") is not null).Hold(Widget.FindPlace("join")!.Value);
        var another = bo.Create()!.Room;
        Until(run, () => ShowsRoom(another)).Picture("two rooms");
        bo.Connection.Leave();
        Until(run, () => !ShowsRoom(another)).LetGo().StepUntil(() => Rooms.InRoom);
        Assert.Equal(room, Rooms.Room!.Name);

        bool ShowsRoom(string name) => Shows(LocalizationEnum.FRIEND_JOIN, MultiplayerGameMenu.GenerateRoomName(PlayerNames.Get(), name));
    }

    [Fact]
    public void A_member_who_says_back_all_it_hears_is_a_mirror_image_until_it_leaves()
    {
        var folder = NewFolder();
        // This player and the companion chosen below give the mirror three things to repeat:
        // rider, horse and bird.
        GameRun.MakePlayer("Mid game", folder);
        using var run = Begin(new RunOptions { SceneName = "Wetfoot Meadow", ProfileFolder = folder });
        ChooseJackdaw();
        using var mirror = Meet(run);
        // Mirror stands first in the condition, so it repeats what it has heard at every check,
        // whatever the second half says.
        Until(run, () => Mirror(mirror) && Replicas.Length == 3);
        var (rider, horse) = (Replicas.OfType<PlayerNetworkHusk>().Single(), Replicas.OfType<HorseNetworkHusk>().Single());
        Play(60);
        // The replica must wear the same pieces as the rider, and its horse must have the same
        // looks in its DNA.
        Assert.Equal(Looks(Rider.SceneObject), Looks(rider.SceneObject));
        Assert.Equal(OwnHorse.HorseData.Data!.Model.HorseDNAPair.DNA2, horse.HorseData.Data!.Model.HorseDNAPair.DNA2);
        Assert.NotEqual(Rgba.Clear, rider.Color);
        run.OpenMap();
        // The colour of the friend on the map must be the one the replica has in the world.
        Assert.Equal(rider.Color, Atlas.Markers<LevelMapMarkerMultiplayerFriend>().Single().Transform.Find("colour")!.SceneObject.Get<Image>()!.Color);
        run.CloseMap();

        Rider.Horse.Mount(OwnHorse);
        EventManager<Player.EmojiEvent>.Invoke(new(EmojiType.LOL));
        Until(run, () => Mirror(mirror) && horse.SceneObject.GetInChildren<EmojiEmitter>() is not null);
        // The replica of the rider must sit on the replica of the horse, not on the player's own.
        Assert.Same(horse, rider.Get<PlayerNetworkHuskHorse>()!.MountedHorse);
        Play(90).Picture("mirror mounted");

        // The thumb is pulled 80 points upwards and held, which sends the horse forwards at full
        // speed. The replica must reach that speed too.
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80));
        Play(120).Picture("mirror gallops");
        Assert.Equal(1, horse.Mover.SpeedBy01);
        Assert.Equal(Body(GameLevel.Instance!.ActiveCompanion!), Body(Replicas.OfType<CompanionNetworkHusk>().Single()));

        // Time stands still in the middle of a stride, as when a wild horse is touched.
        Core.Require<GameTimeManager>().Pause();
        // The image has to catch up with the horse to within a centimetre although game time is
        // paused, since what comes from friends does not pause with it.
        Play(90);
        Assert.InRange(Vector3.Distance(horse.Transform.Position, OwnHorse.Transform.Position + Aside), 0, 0.01f);
        Core.Require<GameTimeManager>().Unpause();
        run.LetGo();
        Until(run, () => Mirror(mirror) && OwnHorse.Mover.IsStandingStill && Vector3.Distance(horse.Transform.Position, OwnHorse.Transform.Position + Aside) < 0.01f);

        // When only the horse goes, its rider must stay and be on foot. When the mirror itself
        // leaves, the rest must go as well.
        mirror.Say(new DestroyView { ViewId = horse.ViewId });
        Until(run, () => Replicas.Length == 2);
        Assert.False(rider.Get<PlayerNetworkHuskHorse>()!.IsMounted);
        mirror.Dispose();
        Until(run, () => Replicas.Length == 0);

        GameRun Play(int steps)
        {
            // The end is fixed when the call is made, so the mirror goes on repeating until at
            // least that many steps of the clock have passed.
            var last = Clock.Step + steps;
            return Until(run, () => Mirror(mirror) && Clock.Step >= last);
        }

        static (Vector3 Size, float Height) Body(Component pet) =>
            pet.SceneObject.GetInChildren<Animator>()!.Transform is var model ? (model.LocalScale, model.LocalPosition.Y) : default;

        // The models are sorted, so two figures are alike if they wear the same pieces in any
        // order.
        static string[] Looks(SceneObject figure) => [.. figure.GetAllInChildren<SkinnedRenderer>().Select(piece => piece.Model).Order()];
    }

    [Fact]
    public void Whoever_comes_back_to_an_area_is_told_who_is_there_and_tells_them()
    {
        using var run = Begin();
        using var friend = Meet(run);
        var (meadow, heard) = (Assets.Get<SceneAsset>("Wetfoot Meadow"), new List<RoomMessage>());
        // Hear gives only what is new, so it is added to the list and the result counts all riders
        // announced in that scene since the guest joined.
        int Riders(string scene)
        {
            heard.AddRange(friend.Hear());
            return heard.OfType<Spawn>().Count(spawn => spawn.SpawnType == NetworkConst.SpawnTypePlayer && spawn.SceneId == Assets.Get<SceneAsset>(scene).Id);
        }

        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Wornstone"));
        Until(run.WaitForArea("Wornstone"), () => Riders("Wornstone") == 1);
        // The others must be told that the rider has left the meadow, besides being told where it
        // is now.
        Assert.Contains(heard, message => message is DestroyView);
        // The friend stands in the meadow and the player in Wornstone. Nothing may appear, and a
        // hundred checks after the server has handled the message give it time to go wrong.
        friend.Say(RiderOf(friend));
        friend.AwaitServer();
        var steps = 0;
        Until(run, () => ++steps > 100);
        Assert.Empty(Replicas);

        Core.Get<SceneManager>()!.SwitchTo(meadow);
        // The first announcement in the meadow was made when the guest joined, and this second one
        // on the return. The third, below, follows when the friend announces itself, for someone
        // who arrives has to learn who is there.
        Until(run.WaitForArea(meadow.Name), () => Riders(meadow.Name) == 2);
        var moved = RiderOf(friend).Position + Aside;
        friend.Say(RiderOf(friend), RiderOf(friend) with { Position = moved });
        Until(run, () => Riders(meadow.Name) == 3).Step(30);
        // The same view was announced twice with different positions. That must give one replica,
        // at the later place.
        Assert.InRange(Vector3.Distance(Assert.Single(Replicas).Transform.Position, moved), 0, 0.01f);
    }

    /// <summary>A minimised game makes no steps, and hears at once what friends did in many minutes.</summary>
    [Fact]
    public void Whoever_comes_back_after_long_sees_no_friend_who_has_gone()
    {
        using var run = Begin();
        using var friend = Meet(run);
        friend.Say(RiderOf(friend));
        Until(run, () => Replicas.Length == 1);

        // Stands for the minimised game: the manager no longer runs, while the room and the server
        // go on.
        Rooms.Enabled = false;
        var ride = Enumerable.Repeat<RoomMessage>(new StreamRecord { ViewId = friend.View(1), Tag = StreamRecord.Tags.Pose }, 200).ToArray();
        // Twenty parcels of 200 records pile up, 4000 in all. Steps lie between them, so the guest
        // does not say everything at once.
        for (var part = 0; part < 20; part++)
        {
            friend.Say(ride);
            friend.AwaitServer();
            run.Step(120);
        }

        // The farewell comes behind all the records. If the backlog were cut off at its end, the
        // friend would stay in the picture for good.
        friend.Say(new DestroyView { ViewId = friend.View(1) });
        friend.AwaitServer();
        Rooms.Enabled = true;
        Until(run, () => Replicas.Length == 0);
    }

    [Fact]
    public void Whoever_arrives_where_a_friend_stands_stands_beside_them_and_so_do_the_animals()
    {
        using var run = Begin();
        ChooseJackdaw();
        using var friend = Meet(run);
        var meadow = Assets.Get<SceneAsset>("Wetfoot Meadow");
        var bird = GameLevel.Instance!.ActiveCompanion!.Get<CompanionNetwork>()!.GetUnitData() with { ViewId = friend.View(3), SceneId = meadow.Id };
        // The friend's rider, horse and bird are copies of the player's own under the friend's
        // view ids, so they stand just where the player's will arrive.
        Spawn[] there =
        [
            Rider.Get<PlayerNetwork>()!.GetUnitData() with { ViewId = friend.View(1), SceneId = meadow.Id },
            OwnHorse.Get<HorseNetwork>()!.GetUnitData() with { ViewId = friend.View(2), SceneId = meadow.Id },
        ];
        // Switching to the area the player is already in makes everybody arrive anew.
        Core.Get<SceneManager>()!.SwitchTo(meadow);
        run.WaitForArea(meadow.Name);
        friend.Say([.. there, bird]);
        Until(run, () => Replicas.Length == 3).Step(5);

        // Rider and horse must each be more than 1.8 from both the friend's rider and the friend's
        // horse, measured on the flat.
        Assert.All(there, known => Assert.All(
            new[] { Rider.Transform, OwnHorse.Transform },
            own => Assert.True((own.Position - known.Position).Flattened().Length() > 1.8f, $"{own} stands at {own.Position}, the friend's at {known.Position}.")));
        // Making room must not send anybody far: the rider stays within 6 of the spot and the bird
        // within 8, though the small bird may come as near as 0.9.
        Assert.InRange(Vector3.Distance(Rider.Transform.Position, there[0].Position), 1.8f, 6);
        var ownBird = GameLevel.Instance.ActiveCompanion!.Transform.Position;
        Assert.All([bird, .. there], known => Assert.InRange(Vector3.Distance(ownBird, known.Position), 0.9f, 8));
    }

    [Theory]
    [InlineData("Upper Hum", "At Hum Gate", false)]
    [InlineData("The Withers", "Beyond Wind Gate", false)]
    [InlineData("Wetfoot Meadow", "At the carrier's stop", true)]
    [InlineData("Mutterwood", "Where the wood begins", false)]
    public void Whoever_arrives_after_a_friend_is_hidden_by_neither_friend_nor_gate_nor_shelter(string area, string arrival, bool isHost)
    {
        using var run = Begin();
        // As host the player is the first member of the room, otherwise the second. The side to
        // which someone turns aside must suit the area in both cases.
        using var friend = isHost ? Meet(run) : new RoomGuest(run.Server.Url, "First");
        if (!isHost)
        {
            Rooms.JoinRoom(friend.Create()!.Room, _ => { });
            run.StepUntil(() => Rooms.InRoom);
        }

        var scene = Assets.Get<SceneAsset>(area);
        Core.Get<SceneManager>()!.SwitchTo(scene, Assets.Get<WorldPointAsset>(arrival));
        run.WaitForArea(area);
        var theirs = Rider.Transform.Position;
        // The friend is put exactly where the player has arrived, as if it had come there first.
        friend.Say(RiderOf(friend) with { SceneId = scene.Id, Position = theirs });
        Until(run, () => Replicas.Length == 1).Step(60).Picture($"arriving second {arrival}");
        // Measures along the rider's right, so the step must have gone sideways. A step forwards
        // or backwards would leave one before the other in the camera's view.
        Assert.InRange(MathF.Abs(Vector3.Dot(Rider.Transform.Position - theirs, Rider.Transform.Right)), 2, 6);
        var chest = Rider.Transform.Position + new Vector3(0, 1.8f, 0);
        var around = new Surroundings(chest, 25, Layers.All, seesThroughTrees: true);
        // A share of 1 means that nothing stands between the rider's chest and the camera. The
        // next line asks the same for 1.5 to the left and right, so the rider is not squeezed
        // against a wall or a post either.
        Assert.Equal(1, around.FreeShare(chest, Camera.Main!.Transform.Position));
        Assert.All([-1.5f, 1.5f], side => Assert.Equal(1, around.FreeShare(chest, chest + (Rider.Transform.Right * side))));
    }

    [Fact]
    public void A_click_on_a_friend_and_a_whistle_lead_beside_friends_and_not_into_them()
    {
        using var run = Begin();
        var (start, post) = (Rider.Transform.Position, OwnHorse.Transform.Position);
        // The first whistle is given with nobody around, to learn where the horse stops by itself.
        // Then the horse goes back, so that the second whistle starts from the same place.
        Whistle();
        var stop = OwnHorse.Transform.Position;
        OwnHorse.Mover.TeleportTo(post, out _);

        using var friend = Meet(run);
        var meadow = Assets.Get<SceneAsset>("Wetfoot Meadow");
        // The friend's horse stands on the very spot where the whistled horse would stop, and the
        // friend's rider 8 ahead of the player.
        friend.Say(
            Rider.Get<PlayerNetwork>()!.GetUnitData() with { ViewId = friend.View(1), SceneId = meadow.Id, Position = Beside(0, 8) },
            OwnHorse.Get<HorseNetwork>()!.GetUnitData() with { ViewId = friend.View(2), SceneId = meadow.Id, Position = stop });
        Until(run, () => Replicas.Length == 2).Step(30);
        Rider.Controller.TeleportTo(start);
        Whistle();
        // The horse must stop clear of the friend's horse and yet come within 5 of the rider.
        Assert.InRange(Vector3.Distance(OwnHorse.Transform.Position, stop), 2.5f, 5);
        Assert.InRange(Vector3.Distance(OwnHorse.Transform.Position, Rider.Transform.Position), 1.2f, 5);

        // The whistled horse may stand before the friend, and behind the rider it would stand before the camera.
        OwnHorse.Mover.TeleportTo(Beside(5, 0), out _);
        var other = Replicas.OfType<PlayerNetworkHusk>().Single();
        // Waits first until the rider walks and then until it stands. The second wait alone would
        // be over at once, before the first stride.
        run.TapOn(other.SceneObject, height: 0).StepUntil(() => !Rider.Controller.IsStandingStill).StepUntil(() => Rider.Controller.IsStandingStill);
        Assert.InRange(Vector3.Distance(Rider.Transform.Position, other.Transform.Position), 0.8f, 2);

        // Both have come to talk, and from the same side.
        var maud = Villager("Maud").Transform;
        Rider.Horse.Mount(OwnHorse);
        // A point 1.8 from Maud on the side of the player's horse, which is where the player would
        // halt to talk. The friend's horse is moved onto it.
        var beside = maud.Position + (VectorUtils.FlatDirection(maud.Position, OwnHorse.Transform.Position) * 1.8f);
        friend.Say(new StreamRecord { ViewId = friend.View(2), Tag = StreamRecord.Tags.Pose, Point = beside });
        var theirs = Replicas.OfType<HorseNetworkHusk>().Single().Transform;
        Until(run, () => Vector3.Distance(theirs.Position, beside) < 0.1f).TalkTo("Maud");
        Assert.InRange(Vector3.Distance(OwnHorse.Transform.Position, beside), 1.5f, 4);

        // Whistles and waits until the horse is in its tame state again, that is, until it has
        // come.
        void Whistle()
        {
            OwnHorse.WhistleFor(Rider);
            run.StepUntil(() => OwnHorse.FSM.CurrentState == HorseFSM.AIStates.Tame);
        }
    }

    [Theory]
    [InlineData("Wornstone", "mouse door", "The Mouse Door", false, false, false)]
    [InlineData("Wornstone", "mouse door", "The Mouse Door", true, true, false)]
    [InlineData("Wornstone", "notices", "", false, true, false)]
    [InlineData("Upper Hum", "alpacas at the trough", "Seven Minutes Slow", false, true, false)]
    [InlineData("Wetfoot Meadow", "Jericho", "", false, true, false)]
    [InlineData("Wetfoot Meadow", "Jericho", "", true, true, true)]
    public void A_friend_before_something_keeps_nobody_from_it(string area, string name, string quest, bool rides, bool friendRides, bool leavesRoom)
    {
        using var run = Errands.Play(area).ReadOn().OnFoot();
        if (quest.Length > 0)
        {
            Errands.Quests.StartQuest(Errands.Quest(quest));
            run.Step(60).ReadOn();
        }

        if (rides)
        {
            MountIfAllowed(run);
        }

        using var friend = Meet(run);
        // Distances are measured from whatever carries the player, the horse when riding and the
        // rider on foot.
        var (thing, walker) = (Verbs.Find(name)!, rides ? OwnHorse.SceneObject : Rider.SceneObject);
        var usual = NPCAgentUtils.CalcMinDistanceBetween(walker, thing);
        Rider.Controller.TeleportTo(thing.Transform.Position + new Vector3(0, 0, 6));
        var unit = friendRides ? OwnHorse.Get<HorseNetwork>()!.GetUnitData() : RiderOf(friend);
        // The friend takes the place at the usual distance in front of the thing, and the player
        // comes from 6 away on the same side, so the direct way ends inside the friend.
        friend.Say(unit with { ViewId = friend.View(1), SceneId = GameLevel.Instance!.SceneInformation!.Id, Position = thing.Transform.Position + new Vector3(0, 0, usual) });
        Until(run, () => Replicas.Length == 1).Step(150);

        var hasTalked = false;
        using var talk = new Listener<Player.TalkedToNPCEvent>(talked => hasTalked |= talked.NPC == thing);
        // The walk must be accepted at once and end in a talk with this very thing within 5
        // seconds, even though the usual place is taken.
        Assert.True(Rider.NPCS.TalkToNPC(thing, canWalk: true));
        run.StepUntil(() => hasTalked, mostSeconds: 5).Picture($"behind a friend before {name} {rides}");
        // As a rule the player stops at the usual distance or up to 1.5 beyond it. Where the case
        // says that room is left, the player ends no farther away than usual.
        Assert.InRange(NPCAgentUtils.CalcDistanceTo(walker, thing), leavesRoom ? 0 : usual, leavesRoom ? usual : usual + 1.5f);
    }

    [Fact]
    public void Whoever_lets_go_inside_a_friend_steps_aside_once_when_the_hands_are_free()
    {
        using var run = Begin();
        using var friend = Meet(run);
        Rider.Horse.Mount(OwnHorse);
        var stop = Beside(0, 7);
        // The friend's horse stands 7 ahead and is turned by 90 degrees, so the player rides
        // towards it.
        friend.Say(
            OwnHorse.Get<HorseNetwork>()!.GetUnitData() with { ViewId = friend.View(1), Position = stop, SceneId = Assets.Get<SceneAsset>("Wetfoot Meadow").Id },
            new StreamRecord { ViewId = friend.View(1), Tag = StreamRecord.Tags.Pose, Point = stop, Heading = 90 });
        Until(run, () => Replicas.Length == 1).Step(90);
        var theirs = Assert.Single(Replicas).Transform;

        // The thumb lets go 3.4 away, and the horse runs on into the friend. The menu opens at
        // once, and for 400 steps nobody may step aside, as the player is busy.
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).StepUntil(() => Away() < 3.4f).LetGo().Tap(LocalizationEnum.HUD_MENU).Step(400);
        Assert.InRange(Away(), 0, 1.5f);
        // With the menu closed the step begins by itself. It is waited for in two parts, setting
        // off and standing still, because the horse stands still before it too.
        run.Press(Key.Escape).Step(60).Picture("inside a friend").StepUntil(() => !OwnHorse.Mover.IsStandingStill).StepUntil(() => OwnHorse.Mover.IsStandingStill);
        Assert.InRange(Away(), 2.3f, 5);
        run.Picture("beside the friend");

        // It is for those who come to make room, and a friend who follows drives nobody across the meadow.
        var place = OwnHorse.Transform.Position;
        friend.Say(new StreamRecord { ViewId = friend.View(1), Tag = StreamRecord.Tags.Pose, Point = place });
        Until(run, () => Away() < 0.1f).Step(400);
        // The comparison is exact: in 400 steps the horse must not have moved at all.
        Assert.Equal(place, OwnHorse.Transform.Position);

        // Whoever gets off there leaves with the horse, and the next pull ends the step.
        Rider.Horse.Dismount();
        // The rider has begun to step aside on foot when the thumb pulls. The player's hand goes
        // first, so no distance to a goal may be left.
        run.StepUntil(() => !Rider.Controller.IsStandingStill).Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(10);
        Assert.Equal(0, Rider.Controller.DistanceToGoal);
        run.LetGo().StepUntil(() => OwnHorse.Mover.IsStandingStill);
        // The horse is not held by that pull and finishes its own step aside.
        Assert.InRange(Away(), 2.3f, 5);

        float Away() => (OwnHorse.Transform.Position - theirs.Position).Flattened().Length();
    }

    /// <summary>Each sees the others where all appear, and does not know yet where they turn aside to.</summary>
    [Fact]
    public void Friends_who_travel_at_the_same_moment_arrive_side_by_side()
    {
        using var run = Begin();
        var (meadow, places) = (Assets.Get<SceneAsset>("Wetfoot Meadow"), new List<Vector3>());
        // The counter is the number of friends who are in the room before the player, so the
        // player enters as first, second and third member in turn.
        for (var friendsBefore = 0; friendsBefore < 3; friendsBefore++)
        {
            RoomGuest[] friends = [new(run.Server.Url, $"First {friendsBefore}"), new(run.Server.Url, $"Second {friendsBefore}")];
            if (friendsBefore == 0)
            {
                Rooms.CreateRoom(_ => { });
            }
            else
            {
                var room = friends[0].Create()!.Room;
                // With one friend before the player the range is empty, since friends[0] made the
                // room. With two it holds friends[1]. The others join below, after the player.
                Array.ForEach(friends[1..friendsBefore], friend => friend.Join(room));
                Rooms.JoinRoom(room, _ => { });
            }

            run.StepUntil(() => Rooms.InRoom);
            Array.ForEach(friends[friendsBefore..], friend => friend.Join(Rooms.Room!.Name));
            Until(run, () => Rooms.Room!.Players.Count == 3);

            Core.Get<SceneManager>()!.SwitchTo(meadow);
            run.WaitForArea(meadow.Name);
            var arrival = Rider.Transform.Position;
            // Both friends claim the point where the player arrived, as each game does that does
            // not know yet where the others turn aside to.
            Array.ForEach(friends, friend => friend.Say(RiderOf(friend) with { Position = arrival }));
            Until(run, () => Replicas.Length == 2).Step(5);
            places.Add(Rider.Transform.Position);
            Rooms.LeaveRoom();
            Array.ForEach(friends, friend => friend.Dispose());
            // The room must be empty of replicas before the next round, or the count of two there
            // would be met too early.
            Until(run, () => Replicas.Length == 0);
        }

        (Vector3, Vector3)[] pairs = [(places[0], places[1]), (places[1], places[2]), (places[2], places[0])];
        // The three places belong to the three positions in the room. They must lie at least 2.4
        // apart, or friends who do this at the same moment would end inside each other.
        Assert.All(pairs, pair => Assert.InRange(Vector3.Distance(pair.Item1, pair.Item2), 2.4f, 9));
    }

    [Fact]
    public void Nonsense_foreign_ids_and_floods_disturb_nobody()
    {
        using var run = Begin();
        using var honest = Meet(run);
        using var rogue = new RoomGuest(run.Server.Url, "Rogue");
        rogue.Join(Rooms.Room!.Name);
        honest.Say(RiderOf(honest));
        Until(run, () => Replicas.Length == 1);

        var own = RiderOf(rogue);
        RemoteCall Call(string method, int[]? numbers = null, string?[]? texts = null) => new() { ViewId = own.ViewId, Method = method, Numbers = numbers, Texts = texts };
        // These bytes were not made by Pack, so the game has to cope with a parcel that is no
        // message.
        rogue.Connection.Relay(0, [0xdd, 0x7f, 0xff, 0xff, 0xff, 1]);
        // Actor 1 is the player, whose colour must not change at the word of a guest. It is still
        // 0 below.
        rogue.Connection.SetProperty(1, NetworkConst.PropPlayerColor, 7);
        // One good Spawn lies in the middle of the list. Before it come views of other members, an
        // unknown type, a position that is no number and animals with missing or unknown data.
        // After it come calls with numbers out of range or none, and places that are infinite or
        // far away. Of all this just the good rider may appear.
        rogue.Say(
            new DestroyView { ViewId = Rider.Get<PlayerNetwork>()!.ViewId },
            new DestroyView { ViewId = honest.View(1) },
            own with { ViewId = honest.View(2) },
            own with { ViewId = rogue.View(2), SpawnType = 9 },
            own with { ViewId = rogue.View(3), Position = new Vector3(float.NaN) },
            own with { ViewId = rogue.View(4), SpawnType = NetworkConst.SpawnTypeHorse, Breed = "unicorn", DNA1 = "", DNA2 = "" },
            own with { ViewId = rogue.View(5), SpawnType = NetworkConst.SpawnTypeHorse, Breed = OwnHorse.HorseData.Data!.Breed.Id, DNA1 = "2" },
            own with { ViewId = rogue.View(6), SpawnType = NetworkConst.SpawnTypeCompanion },
            own,
            Call("OnSyncCustomizations", texts: [null, "crown", Assets.Get<AssetDBEntryAsset>("Carrot").Id]),
            Call("OnSyncRemoveCustomization", [-4]),
            Call("OnSyncRemoveCustomization", [(int)TagType.HORSEITEMS]),
            Call("OnChangedHorseEvent", [1, honest.View(1)]),
            Call("OnChangedAnimationEvent", [6, 99]),
            Call("OnEmojiEvent", [99]),
            Call("OnChangedSpeedEvent"),
            Call("Destroy"),
            new StreamRecord { ViewId = own.ViewId, Tag = StreamRecord.Tags.Pose, Point = new Vector3(float.PositiveInfinity) },
            new StreamRecord { ViewId = own.ViewId, Tag = StreamRecord.Tags.Destination, Point = new Vector3(1500, 0, 0) });
        // The second replica shows that the list has arrived. Without this wait the checks could
        // pass before anything was heard.
        Until(run, () => Replicas.Length > 1).Step(30);
        Assert.Equal([honest.View(1), own.ViewId], Replicas.Select(replica => replica.ViewId));
        Assert.Equal((0, true), (Rooms.Room.LocalPlayer.ColorIndex, Replicas.All(replica => float.IsFinite(replica.Transform.Position.X))));

        // Each message names another view, so the sender cannot keep within what one member may
        // own or say. In the end the rogue must be out of the room, with everything it brought,
        // while the honest guest stays connected.
        for (var parcel = 0; parcel < 5000; parcel++)
        {
            rogue.Say(own with { ViewId = rogue.View(parcel) });
        }

        Until(run, () => Rooms.Room.Players.Count == 2 && Replicas.Length == 1);
        Assert.True(honest.Connection.IsOpen);
    }

    /// <summary>Each keeps within what a game may say at once, until all have said more than anybody can take in, and comes back for more.</summary>
    [Fact]
    public void Three_who_flood_a_room_throw_out_nobody_but_themselves()
    {
        using var run = Begin();
        using var honest = Meet(run);
        var heard = 0;
        for (var visit = 0; visit < 5; visit++)
        {
            run.Step(60);
            RoomGuest[] rogues = [.. Enumerable.Range(0, 3).Select(number => new RoomGuest(run.Server.Url, $"Rogue {number}"))];
            // Where is lazy, so each rogue joins only when the loop reaches it, after the one
            // before has sent its flood. One whom the room does not let in is passed over.
            foreach (var rogue in rogues.Where(rogue => rogue.Join(Rooms.Room!.Name) is not null))
            {
                // The two messages are packed once and sent alternately, a thousand times each, so
                // the rider keeps appearing and vanishing.
                var comes = RoomMessage.Pack(RiderOf(rogue));
                var goes = RoomMessage.Pack(new DestroyView { ViewId = rogue.View(1) });
                for (var parcel = 0; parcel < 2000; parcel++)
                {
                    rogue.Connection.Relay(0, parcel % 2 == 0 ? comes : goes);
                }
            }

            // The game and the honest guest must be all that is left, with every rogue's
            // connection closed.
            Until(run, () => Array.TrueForAll(rogues, rogue => !rogue.Connection.IsOpen) && Rooms.Room!.Players.Count == 2);
            // Keeps the messages whose view belongs to an actor above 2, which leaves out the
            // player and the honest guest, who were the first two in the room.
            heard += honest.Hear().Count(message => message.ViewId / NetworkConst.ViewsPerActor > 2);
            Array.ForEach(rogues, rogue => rogue.Dispose());
        }

        Assert.True(honest.Connection.IsOpen);
        // Up to 5 * 3 * 2000 = 30,000 messages are sent. At least 3000 must get through, or the
        // flood tested nothing, and no more than 12,000, or the rogues were not stopped in time.
        Assert.InRange(heard, 3000, 12_000);
    }

    [Fact]
    public void After_a_full_room_and_a_lost_server_a_room_can_be_made_again()
    {
        // Port 0 lets the system choose a free one, and without lingering the server gives up a
        // seat as soon as its holder is gone.
        var options = new ServerOptions { Port = 0, DataFolder = NewFolder(), Linger = TimeSpan.Zero };
        var server = GameServer.StartAsync(options).Result;
        using var run = Begin(new RunOptions { SceneName = "Wetfoot Meadow", ServerUrl = server.Url });
        var guests = Enumerable.Range(0, NetworkConst.MaxPlayers).Select(number => new RoomGuest(server.Url, $"Guest {number}")).ToList();
        var full = guests[0].Create()!.Room;
        guests[1..].ForEach(guest => Assert.NotNull(guest.Join(full)));
        // A full room and an unknown one are both refused. The tuple is evaluated from left to
        // right, so the last value tells that no connection is left over from the attempts.
        Assert.Equal((false, false, false), (Enter(done => Rooms.JoinRoom(full, done)), Enter(done => Rooms.JoinRoom("nowhere", done)), Rooms.IsConnected));
        // The connection is cancelled before it is made, and must not come to life later.
        Rooms.Connect();
        Rooms.Disconnect();
        run.Step(60);
        Assert.False(Rooms.IsConnected);
        // The two guests share a room but are not friends, so asking for the other finds nobody.
        Assert.Empty(guests[0].Connection.FindFriends([guests[1].PlayerId]).Result);
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(server.Url) };
        // One guest's id with another guest's token must not open a connection.
        using var forged = new RoomConnection(http, guests[1].PlayerId, guests[0].Token, Core.Version);
        Assert.Throws<AggregateException>(() => forged.Open().Wait());
        Assert.True(Enter(done => Rooms.CreateRoom(done)));

        // The game keeps the address it was given, so each new server has to listen on the port
        // that the first one got.
        options = options with { Port = new Uri(server.Url).Port };
        server.DisposeAsync().AsTask().Wait();
        Until(run, () => Shows(LocalizationEnum.ROOM_LOST)).Tap(LocalizationEnum.APP_OK);
        // Without a server the request must be answered with a no and must not hang.
        Assert.False(Enter(done => Rooms.CreateRoom(done)));

        server = GameServer.StartAsync(options).Result;
        Assert.True(Enter(done => Rooms.CreateRoom(done)));

        // Behind the menu the news waits, and a new room makes it old.
        run.Tap(LocalizationEnum.HUD_MENU);
        LoseRoom();
        server = GameServer.StartAsync(options).Result;
        Assert.True(Enter(done => Rooms.CreateRoom(done)));
        run.Press(Key.Escape).Step(60);
        Assert.False(Shows(LocalizationEnum.ROOM_LOST));

        // Two losses are told once. The accounts go back to their copy, in which the players have other ids.
        run.Tap(LocalizationEnum.HUD_MENU);
        LoseRoom();
        server = GameServer.StartAsync(options).Result;
        Assert.True(Enter(done => Rooms.CreateRoom(done)));
        LoseRoom();
        run.Press(Key.Escape);
        Until(run, () => Shows(LocalizationEnum.ROOM_LOST)).Tap(LocalizationEnum.APP_OK).Step(60);
        Assert.False(Shows(LocalizationEnum.ROOM_LOST));
        // The file is overwritten with text that is no database. The server must start all the
        // same, and the game must get into a room although its id is no longer known.
        File.WriteAllText(Path.Combine(options.DataFolder, "accounts.db"), "no accounts");
        server = GameServer.StartAsync(options).Result;
        Assert.True(Enter(done => Rooms.CreateRoom(done)));
        guests.ForEach(guest => guest.Dispose());
        server.DisposeAsync().AsTask().Wait();

        void LoseRoom()
        {
            server.DisposeAsync().AsTask().Wait();
            // Waits until the game itself has noticed, since the server can be gone before the
            // connection reports it.
            Until(run, () => !Rooms.InRoom);
        }

        // Turns a request with a callback into a plain answer. Null means that no answer has come
        // yet, which keeps waiting apart from a refusal.
        bool Enter(Action<Action<bool>> ask)
        {
            bool? answer = null;
            ask(isIn => answer = isIn);
            run.StepUntil(() => answer is not null);
            return answer!.Value;
        }
    }

    [Fact]
    public void Whoever_was_let_in_too_late_can_open_a_room_on_the_same_connection()
    {
        using var isAwake = new ManualResetEventSlim(initialState: true);
        var options = new ServerOptions { Port = 0, DataFolder = NewFolder(), IsForFriends = true, Linger = TimeSpan.Zero };
        // The server asks this function for the time, so resetting the event holds it up in the
        // middle of a request. The wait ends after a minute at the latest.
        var server = GameServer.StartAsync(options with { UtcNow = () => isAwake.Wait(TimeSpan.FromMinutes(1)) ? DateTime.UtcNow : default }).Result;
        using var run = Begin(new RunOptions { SceneName = "Wetfoot Meadow", FriendsUrl = server.Url });

        // As the friends' page does.
        Rooms.Connect();
        run.StepUntil(() => Rooms.IsConnected);
        isAwake.Reset();
        // The server is held up, so the game gives up and says no. The server may still let the
        // player in once it wakes, and the next request on the same connection must succeed in
        // spite of that.
        Assert.False(CreatesRoom());
        isAwake.Set();
        Assert.True(CreatesRoom());
        server.DisposeAsync().AsTask().Wait();

        bool CreatesRoom()
        {
            bool? answer = null;
            Rooms.CreateRoom(isIn => answer = isIn);
            run.StepUntil(() => answer is not null);
            return answer!.Value;
        }
    }

    [Fact]
    public void A_host_that_answers_nonsense_ends_no_play()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.Services.AddSignalR().AddMessagePackProtocol();
        using var host = builder.Build();
        host.Urls.Add("http://127.0.0.1:0");
        host.MapPost("/call/GetRealtimeToken", () => """{"Token": ""}""");
        // Valid JSON after so many spaces that the answer is two bytes over the limit, so it must
        // be refused for its length alone.
        host.MapPost("/call/GetFriends", () => new string(' ', WireFormat.MostAnswerBytes) + "[]");
        host.MapHub<SeatlessRooms>(NetworkConst.HubPath);
        host.StartAsync().Wait();
        using var run = Begin(new RunOptions { SceneName = "Wetfoot Meadow", FriendsUrl = host.Urls.First() });
        run.Tap(LocalizationEnum.HUD_MENU).Tap(LocalizationEnum.FRIENDS_TAB);
        Until(run, () => Shows(LocalizationEnum.ROOM_NO_CONNECTION));
        // The second attempt shows that the first left nothing behind that blocks the next.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            bool? isIn = null;
            Rooms.CreateRoom(answer => isIn = answer);
            // Waits for an explicit no. While there is no answer the value is null, which does not
            // end the wait.
            run.StepUntil(() => isIn == false);
        }
    }

    [Fact]
    public void A_room_has_the_same_name_on_every_device()
    {
        using var run = GameRun.OfGame();
        var names = PlayerNames.Get();
        // The two numbers are written out for the name "ab". A hash such as string.GetHashCode,
        // which differs from process to process, would give friends different names for one room
        // and fail here.
        Assert.Equal(names.LastNames1[9506 % names.LastNames1.Count] + names.LastNames2[98 % names.LastNames2.Count], MultiplayerGameMenu.GenerateRoomName(names, "ab"));
    }

    /// <summary>Lets everybody in, and names no member.</summary>
    private sealed class SeatlessRooms : Hub
    {
        /// <summary>
        /// The seat claims actor 1, but the list of members is empty, so the game cannot find
        /// itself in it.
        /// </summary>
        public RoomSeat Create() => new(Id: 1, "nowhere", Actor: 1, Members: []);
    }

    private static void ChooseJackdaw()
    {
        // The companion has to be added and made active before the level spawns it, since the
        // level is not told which one to take.
        var companions = Core.Require<CompanionManager>();
        companions.SetActive(companions.AddCompanion(Assets.Get<CompanionBreed>("Jackdaw"), "Jack", AnimalSourceType.Befriended));
        GameLevel.Instance!.SpawnCompanion();
    }

    /// <summary>
    /// The player makes the room, so the player is actor 1 and the guest actor 2. It returns once
    /// the game counts both. The caller owns the guest and disposes it.
    /// </summary>
    private static RoomGuest Meet(GameRun run)
    {
        Rooms.CreateRoom(_ => { });
        run.StepUntil(() => Rooms.InRoom);
        var guest = new RoomGuest(run.Server.Url, "Bo");
        guest.Join(Rooms.Room!.Name);
        Until(run, () => Rooms.Room.Players.Count == 2).Step(2);
        return guest;
    }

    /// <summary>
    /// A rider with no more than the fields a Spawn needs, at a fixed place in the meadow. Its view
    /// is the guest's first, so saying it twice means the same rider. Tests change single fields
    /// with a with expression.
    /// </summary>
    private static Spawn RiderOf(RoomGuest guest) => new()
    {
        ViewId = guest.View(1),
        SpawnType = NetworkConst.SpawnTypePlayer,
        SceneId = Assets.Get<SceneAsset>("Wetfoot Meadow").Id,
        Position = new Vector3(28, 2, -92),
    };

    private static bool Mirror(RoomGuest mirror)
    {
        foreach (var heard in mirror.Hear())
        {
            // Only what holds a place is moved. A call for mounting also names the horse by its
            // view, which has to become the guest's own, or the image would sit on the player's
            // horse.
            var moved = heard switch
            {
                Spawn spawn => spawn with { Position = spawn.Position + Aside },
                StreamRecord record => record with { Point = record.Point + Aside },
                RemoteCall { Method: nameof(PlayerNetworkHusk.OnChangedHorseEvent), Numbers: [1, var horse] } call => call with { Numbers = [1, mirror.View(horse)] },
                _ => heard,
            };
            // Each message goes back under a view of the guest, since nobody may speak for the
            // views of another member.
            mirror.Say(moved with { ViewId = mirror.View(heard.ViewId) });
        }

        // The constant result lets a call stand at the head of a condition that is checked again
        // and again.
        return true;
    }

    /// <summary>What others say comes unasked and in real time, which a run does not wait for by itself.</summary>
    private static GameRun Until(GameRun run, Func<bool> holds) => run.StepUntil(
        () =>
        {
            // Gives server and guests a little real time before each check, as the steps of a run
            // alone may be over before they have answered.
            Thread.Sleep(3);
            return holds();
        },
        mostSeconds: 90);

    /// <summary>
    /// The whole text of a label must match the filled-in key, so a label that merely contains it
    /// does not count.
    /// </summary>
    private static bool Shows(LocalizationEnum key, params object[] filled) =>
        SceneLoader.FindAll<Label>().Any(label => label.Text == new LocalizationKey(key).Format(filled));
}
