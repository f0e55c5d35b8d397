/*
 * Checks when trigger volumes report an enter or an exit, and for whom. One test counts coins
 * given by a graph wired to a volume, one watches whether a play takes away the player's input,
 * and one records trigger events through a listener. Objects are moved or switched by hand, and
 * the run must then step a few times before the outcome can be read.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public sealed class TriggerVolumeTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_volume_tells_its_own_graph_and_others_of_the_player_alone(bool isRiding)
    {
        using var workshop = new Workshop();
        // Mounts or dismounts only where the state differs from the wanted one, and steps on so
        // that the change is over before the rider's position is taken.
        if (isRiding != Rider.Horse.IsMounted)
        {
            (isRiding ? () => Rider.Horse.Mount(OwnHorse) : (Action)Rider.Horse.Dismount)();
            workshop.Run.Step(120);
        }

        var start = SceneObject.Create("start");
        start.Transform.Position = Rider.Transform.Position;
        var ring = Assets.Get<Template>("Workshop Ring").Instantiate(workshop["post"].Transform.Position, Quaternion.Identity);
        workshop.Start(Workshop.Write("""
            ring: {is: SceneObjectPathNode, Path: Workshop Ring}
            volume: {is: EventTriggerNode, SceneObject: {from: ring}, OnTriggerEnter: coin.Give, OnTriggerExit: coin.Give}
            coin: {is: PlayerCurrencyNode, SoftCurrency: 1}
            """));
        var coins = Owner.Currency.Soft;
        // The second horse appears one unit from the middle of the ring, and the empty list below
        // shows that a horse without the player sets nothing off.
        Factory.CreateTameHorse(NewHorse(), ring.Transform.Position + Vector3.UnitX, Quaternion.Identity);
        workshop.Run.Step(5);
        Assert.Empty(workshop.Heard);

        workshop.Run.GoTo(ring, near: 1.5f).Step(5);
        GameLevel.Instance!.TogglePlayerAndPets(false);
        workshop.Run.Step(5);
        GameLevel.Instance.TogglePlayerAndPets(true);
        workshop.Run.Step(5).GoTo(start, near: 1.5f);

        Assert.Equal(["Workshop Bell", "Workshop Done"], workshop.Heard);
        // One coin is given on enter and one on exit, so two coins show that hiding and showing
        // the player inside the ring counted as neither.
        Assert.Equal(coins + 2, Owner.Currency.Soft);
    }

    [Fact]
    public void A_play_begins_once_where_the_player_steps_in_and_the_horse_that_lives_there_takes_part()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Entrance" }).WaitForArea("Entrance").Step(30);
        var (light, away) = (Verbs.Find("stage")!.Transform.Position, Rider.Transform.Position);
        Assert.Equal("Head", SceneLoader.FindAll<ParticleSystem>().Single(effect => effect.SceneObject.Name == "sparks").Transform.Parent!.SceneObject.Name);
        foreach (var isFirst in new[] { true, false })
        {
            Rider.Controller.TeleportTo(light);
            run.Step(60).Picture($"entrance {isFirst}");
            // On the first pass the play has taken the input by now; on the second the same light
            // must leave it alone.
            Assert.Equal(isFirst, !Workshop.HasInput);
            run.StepUntil(() => Workshop.HasInput);
            Rider.Controller.TeleportTo(away);
            run.Step(5);
        }
    }

    [Fact]
    public void A_search_counts_objects_not_colliders_and_begins_anew_with_its_volume()
    {
        var events = new List<string>();
        using var stage = new Stage("""
            children: {
            volume: {SphereCollider: {isTrigger: yes, radius: 2}, TriggerInvokeEvent: {invokeOnAllColliders: yes, searchForTriggers: yes}},
            stone: {SphereCollider: {radius: .5}},
            smell: {SphereCollider: {isTrigger: yes, radius: .5}, BoxCollider: {isTrigger: yes, center: [3, 0, 0]}}}
            """);
        using var listener = new Listener<World.TriggerEvent>(ev => events.Add($"{ev.State} {ev.Other.Name}"));
        var (volume, smell) = (stage["volume"], stage["smell"]);

        // At -1.5 the spheres still touch (2 + 0.5). At -3 they do not, but the box of smell, 3
        // further along x, then sits at 0 and keeps it inside. Switching the volume off tells no
        // exit, and switching it on finds smell again, hence the second enter. At -9 the box is at
        // -6, and the one exit follows.
        foreach (var change in new Action[]
        {
            () => smell.Transform.Position = new Vector3(-1.5f, 0, 0),
            () => smell.Transform.Position = new Vector3(-3, 0, 0),
            () => volume.ActiveSelf = false,
            () => Assert.False(volume.Get<TriggerInvokeEvent>()!.IsTriggering(smell)),
            () => volume.ActiveSelf = true,
            () => smell.Transform.Position = new Vector3(-9, 0, 0),
        })
        {
            stage.Run.Step(3);
            change();
        }

        stage.Run.Step(3);
        Assert.Equal(["TriggerEnter smell", "TriggerEnter smell", "TriggerExit smell"], events);
    }
}
