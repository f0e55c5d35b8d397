/*
 * Checks graphs that hand the player animals, lead a pet along a spline and deal out wild finds
 * and horses again. The first test stops at the bell to look at the pet on its way before letting
 * the graph finish; the second compares pickup positions from before and after.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public sealed class PetNodeTests
{
    [Fact]
    public void Given_animals_come_along_and_a_pet_climbs()
    {
        using var workshop = new Workshop();
        workshop.Start("Workshop Pets").Run.StepUntil(() => workshop.Heard.Contains("Workshop Bell"));
        var pet = GameLevel.Instance!.ActiveCompanion!;
        // GetPoint(1) is the end of the spline, so the pet must have gone the whole way by the
        // time of the bell.
        Stage.AssertNear(workshop["way"].Get<BezierSpline>()!.GetPoint(1), pet.Transform.Position, 0.3f);

        workshop.Finish();
        Assert.Equal(("Patches", "Hazel", false), (OwnHorse.HorseData.Data!.Entry!.Name, Owner.Companions.Active!.Name, pet.IsFollowingOwner));
        Assert.Equal(8, workshop["fox"].Get<CritterNPCCharacterAnims>()!.GetAnimationIndexPlaying());
        Assert.Empty(Core.Get<SidekickManager>()!.SidekickController!.SceneObject.GetAllInChildren<SkinnedRenderer>());
    }

    [Fact]
    public void A_graph_deals_the_wild_anew()
    {
        using var workshop = new Workshop();
        workshop.Run.Step(30);
        var before = FindPickups();

        workshop.Play("Workshop Deal");

        Assert.NotEqual(before, FindPickups());
        var stile = Assets.Get<FlowGraph>("Workshop Deal").FindNode<AreHorseSpawnsEmptyNode>()!.SpawnersGUIDs[0].Object!.Get<HorseSpawner>()!;
        // The spawner may come out empty or not; the graph's stored answer only has to agree with
        // it.
        Assert.Equal(stile.IsEmpty, Core.Get<StorageParametersManager>()!.GetValueOrDefault(Assets.Get<StorageParameterBool>("Workshop Met")));

        // Copies the positions into an array at once, so the earlier set stays as it was when the
        // pickups change.
        static Vector3[] FindPickups() => [.. SceneLoader.FindAll<NPCAgentPickupItem>().Select(pickup => pickup.Transform.Position)];
    }
}
