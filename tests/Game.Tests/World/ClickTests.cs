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
        (Vector3 Place, string Meant)[] cases =
        [
            (post.ToWorld(new Vector3(.8f, 2.2f, 0)), "signpost"),
            (post.ToWorld(new Vector3(0, .8f, 0)), "signpost"),
            (post.ToWorld(new Vector3(.45f, .1f, 0)), "ground"),
            (stroller.Position + Vector3.UnitY, "ground"),
        ];
        foreach (var (place, expected) in cases)
        {
            Rider.Controller.TeleportTo(post.Position + new Vector3(-7, 0, -1));
            Rider.Transform.LookAt(post.Position, 100000);
            run.Step(200);
            meant.Clear();
            run.Tap(OnScreen(place));
            Assert.Equal(expected, meant.Last());
        }
    }

    [Fact]
    public void A_horse_sent_to_a_wall_keeps_its_head_out_of_it()
    {
        using var run = MountIfAllowed(Begin("Wornstone"));
        var (horse, house) = (Rider.Horse.MountedHorse!, Verbs.Find("The Office")!.Transform.Position);
        Rider.Controller.TeleportTo(house + new Vector3(0, 0, 12));
        horse.Transform.LookAt(house, 100000);
        run.Step(200).Tap(OnScreen(house + new Vector3(1.5f, 1.5f, 3.3f)));
        Assert.False(Rider.Controller.IsStandingStill);
        run.StepUntil(() => Rider.Controller.IsStandingStill);
        Assert.InRange(horse.Get<NavigationAgent>()!.RoomTowards(horse.Transform.Forward, 1), horse.Mover.HeadRoom - 0.05f, 1);
    }
}
