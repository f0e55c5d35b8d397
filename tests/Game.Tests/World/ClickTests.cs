/*
 * Checks what a click on the screen is taken to mean: a signpost, a person, the ground or a wall.
 * Each test places the rider, turns them or the horse towards the target and steps the run before
 * it projects world positions with OnScreen, because the projection depends on where the camera
 * has come to rest. The meaning is then read from walking and talking events, from the agent found
 * at that position, or from where the horse stops.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What a click in the world means.</summary>
public class ClickTests
{
    [Fact]
    public void A_click_means_the_signpost_on_post_and_boards_and_the_ground_beside_them_and_behind_strollers()
    {
        using var run = Begin();
        var post = Verbs.Find("signpost")!.Transform;
        var stroller = Assets.Get<Template>("Stroller").Instantiate(post.Position + new Vector3(-3, 0, 2.5f), Quaternion.Identity).Transform;
        var meant = new List<string>();
        using var toThing = new Listener<Player.WalkingToNPCEvent>(walk => meant.Add(walk.NPC.Name));
        using var toGround = new Listener<Player.WalkingToPositionEvent>(_ => meant.Add("ground"));
        (Vector3 Place, float Tremble, string Meant)[] cases =
        [
            (post.ToWorld(new Vector3(.8f, 2.2f, 0)), 0, "signpost"),
            (post.ToWorld(new Vector3(0, .8f, 0)), 0, "signpost"),
            (post.ToWorld(new Vector3(0, .8f, 0)), 8, "signpost"),
            (post.ToWorld(new Vector3(.45f, .1f, 0)), 0, "ground"),
            (stroller.Position + Vector3.UnitY, 0, "ground"),
        ];
        // The first two cases hit the boards and the post, and the third drags 8 across the screen
        // yet still counts as a click. At 0.45 beside the foot of the post the ground is meant,
        // and so it is for a stroller in the way.
        foreach (var (place, tremble, expected) in cases)
        {
            Rider.Controller.TeleportTo(post.Position + new Vector3(-7, 0, -1));
            Rider.Transform.LookAt(post.Position, 100000);
            run.Step(200);
            meant.Clear();
            run.Drag(OnScreen(place), OnScreen(place) + new Vector2(0, tremble), seconds: 0);
            Assert.Equal(expected, meant.Last());
        }
    }

    [Fact]
    public void A_click_on_a_person_or_the_arrow_above_means_the_person_and_not_the_board_behind()
    {
        using var run = MountIfAllowed(Errands.Play("Wornstone").ReadOn());
        var stone = Errands.Quest("A Stone with a Dip in It");
        Errands.Quests.StartQuest(stone);
        // Finishing all tasks but the last leaves that one open, and the arrow asserted below
        // stands over Dorothea because of it. SkipLast keeps the order of the tasks.
        stone.Tasks.SkipLast(1).ToList().ForEach(task => Errands.Quests.FinishTask(stone, task, force: true));
        Errands.Quests.SetCurrentQuest(stone);
        run.Step(60).ReadOn();
        var (dorothea, board, agents) = (Villager("Dorothea"), Verbs.Find("notices")!, new List<NPCAgent>());
        var arrow = SceneLoader.FindAll<StandsFor>().Single();
        Assert.Same(dorothea, arrow.Meant);
        // The rider looks at her from 9 to either side and from 9 in front, so that whatever
        // stands behind her changes.
        foreach (var aside in new[] { 9, 0, -9 })
        {
            Rider.Controller.TeleportTo(dorothea.Transform.Position + new Vector3(aside, 0, aside == 0 ? 9 : 0));
            OwnHorse.Transform.LookAt(dorothea.Transform.Position, 100000);
            run.Step(200).Picture($"Dorothea {aside}");
            Assert.All([dorothea.Transform.Position + Vector3.UnitY, arrow.Transform.Position], place => Assert.Same(dorothea, At(place)));
        }

        // From here the board is in front.
        Assert.Same(board, At(board.Transform.ToWorld(new Vector3(-.6f, 1.4f, 0))));

        // The search fills the list shared by all calls, and Single demands exactly one agent in
        // it. Results of an earlier call that stayed in the list would therefore fail here.
        SceneObject At(Vector3 place)
        {
            Rider.NPCS.FindNPCAgentOnScreenPosition(agents, new Vector3(OnScreen(place), 0));
            return Assert.Single(agents).SceneObject;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_click_anywhere_below_its_mark_leads_from_afar_to_a_signpost(bool rides)
    {
        using var run = rides ? MountIfAllowed(Errands.Play("Wetfoot Meadow")) : Errands.Play("Wetfoot Meadow").OnFoot();
        Errands.Quests.StartQuest(Errands.Quest("A Stone with a Dip in It"));
        run.Step(60).ReadOn();
        var mark = SceneLoader.FindAll<StandsFor>().Single();
        var post = mark.Meant!.Transform;
        Rider.Controller.TeleportTo(post.Position + new Vector3(-24, 0, -3));
        (rides ? OwnHorse.Transform : Rider.Transform).LookAt(post.Position, 100000);
        run.Step(200).Picture($"signpost from afar {rides}");

        var hasArrived = false;
        Rider.Listen<Player.TalkedToNPCEvent>(talked => hasArrived |= talked.NPC == post.SceneObject);
        // A quarter unit sideways on the mark, measured on the screen. Added to the point one unit
        // up the post, it puts the tap beside the post but still below the mark.
        var edge = OnScreen(mark.Transform.ToWorld(new Vector3(.25f, 0, 0))) - OnScreen(mark.Transform.Position);
        run.Tap(OnScreen(post.Position + Vector3.UnitY) + edge).StepUntil(() => hasArrived);
    }

    [Fact]
    public void A_horse_sent_to_a_wall_keeps_its_head_out_of_it()
    {
        using var run = MountIfAllowed(Begin("Wornstone"));
        var (horse, house) = (Rider.Horse.MountedHorse!, Verbs.Find("The Office")!.Transform.Position);
        Rider.Controller.TeleportTo(house + new Vector3(0, 0, 12));
        horse.Transform.LookAt(house, 100000);
        run.Step(200).Tap(OnScreen(house + new Vector3(1.5f, 1.5f, 3.3f)));
        // Proves that the tap set the horse moving; otherwise the wait below would end at once and
        // the check would pass without a walk.
        Assert.False(Rider.Controller.IsStandingStill);
        run.StepUntil(() => Rider.Controller.IsStandingStill);
        // The room ahead must be at least what the head needs, less 0.05 of tolerance. The upper
        // bound matches the distance of 1 that is asked about.
        Assert.InRange(horse.Get<NavigationAgent>()!.RoomTowards(horse.Transform.Forward, 1), horse.Mover.HeadRoom - 0.05f, 1);
    }
}
