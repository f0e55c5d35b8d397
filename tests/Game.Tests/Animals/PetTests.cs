/*
 * Checks how companions follow, land and take off, where a whistled horse stops, and which
 * purchases and rewards bring room for another companion. Own enters a companion of a breed with
 * the manager; Bring also makes it active and spawns it in the level. The tests move the rider,
 * step the run and then compare positions, animations or item counts.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class PetTests
{
    private static CompanionManager Companions => Core.Get<CompanionManager>()!;

    internal static CompanionEntry Own(string breed) => Companions.AddCompanion(Assets.Get<CompanionBreed>(breed), null, AnimalSourceType.Befriended);

    internal static BasePet Bring(string breed)
    {
        // The spawn is told no breed, so the new companion has to be the active one before it.
        Companions.SetActive(Own(breed));
        GameLevel.Instance!.SpawnCompanion();
        return GameLevel.Instance.ActiveCompanion!;
    }

    [Fact]
    public void Every_companion_keeps_up_with_a_gallop_on_the_ground_and_comes_along_to_the_next_area()
    {
        using var run = Begin();
        var start = Rider.Transform.Position;
        Rider.Horse.Mount(OwnHorse);
        foreach (var breed in Companions.Breeds)
        {
            // Back to the same start for each breed, so that the ride to the villager is long
            // enough to pass the check for more than 15 below.
            Rider.Controller.TeleportTo(start);
            var pet = Bring(breed.Name);
            Rider.Controller.WalkToPosition(Villager("Maud").Transform.Position);
            run.Step(240).Picture($"gallop with {breed.Name}");

            Assert.True(Vector3.Distance(start, Rider.Transform.Position) > 15);
            Assert.InRange(Vector3.Distance(pet.Transform.Position, Rider.Transform.Position), 1.5f, 2.5f);
            Assert.Equal(Terrain.Current!.HeightAt(pet.Transform.Position.X, pet.Transform.Position.Z), pet.Transform.Position.Y, 0.1f);
            Assert.False(pet.Get<NavigationAgent>()!.Enabled);
            // Bringing the next breed must take the previous pet out of the world.
            Assert.Single(SceneLoader.FindAll<BasePet>());
        }

        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Wornstone"));
        run.WaitForArea("Wornstone");
        Assert.Equal(Owner.Companions.Active, GameLevel.Instance!.ActiveCompanion!.CompanionData.Data!.Entry);
        // The loop ended with the last breed, so that is the companion which has to arrive in the
        // new area.
        Assert.True(Owner.Customization.HaveCustomizationApplied(Companions.Breeds[^1].CustomizationAsset!));
    }

    [Fact]
    public void A_flyer_lands_when_its_owner_rests_and_takes_off_when_that_goes_on_unless_it_is_told_to_stay()
    {
        using var run = Begin();
        var jackdaw = (PetFlyer)Bring("Jackdaw");
        var model = jackdaw.Transform.Find("model")!;
        // After 20 steps the bird still hovers; by 150 in all it has landed, with the model back
        // at height 0 under its parent.
        run.Step(20);
        Assert.Equal(PetFlyer.IdIdleFly, jackdaw.Animation);
        run.Step(130).Picture("landed jackdaw");
        Assert.Equal((PetTypeA.IdIdle, 0), (jackdaw.Animation, model.LocalPosition.Y));

        // Told to stay, it remains on the ground though the rider walks off. Once it may follow
        // again, the distance already gained makes it take off, and the model rises to height 1.
        jackdaw.SetFollowActive(false);
        Rider.Controller.WalkToPosition(Beside(0, 12));
        run.Step(60);
        Assert.True(jackdaw.HasLanded);

        jackdaw.SetFollowActive(true);
        run.Step(50).Picture("flying jackdaw");
        Assert.Equal((PetTypeA.IdRun, 1), (jackdaw.Animation, model.LocalPosition.Y));
    }

    [Fact]
    public void A_horse_that_is_whistled_from_behind_the_camera_stops_beside_the_player()
    {
        using var run = Begin();
        Rider.Controller.TeleportTo(Beside(0, 16));
        // The rider is moved first because Beside measures from where it stands. The horse starts
        // almost in line behind it, so a straight run would end at the player and not next to
        // them.
        OwnHorse.Mover.TeleportTo(Beside(0.3f, -14), out _);
        run.Step(90).Tap(LocalizationEnum.HUD_WHISTLE).StepUntil(() => OwnHorse.FSM.CurrentState == HorseFSM.AIStates.Tame).Picture("whistled");
        // Local X is the distance sideways, and its absolute value lets the horse stop on either
        // side.
        Assert.InRange(Math.Abs(Rider.Transform.ToLocal(OwnHorse.Transform.Position).X), 1.6f, 2.4f);
    }

    [Fact]
    public void Only_a_companion_that_cannot_be_released_brings_its_own_place()
    {
        using var run = Begin();
        var (stone, hen) = (Assets.Get<AssetDBEntryAsset>("Skipstone"), Assets.Get<AssetDBEntryAsset>("Kitchen hen"));
        var before = Places();
        EventManager<Player.PurchasedItemEvent>.Invoke(new(hen, 1));
        EventManager<Player.PurchasedItemEvent>.Invoke(new(stone, 2));
        Assert.Equal(before, Places());

        // The hen, and the stone with a 2, left the count alone; this purchase and the claimed
        // reward together add two.
        EventManager<Player.PurchasedItemEvent>.Invoke(new(stone, 1));
        EventManager<AdventurePass.RewardClaimedEvent>.Invoke(new(1, FreeTrack: true, [new(stone, 3), new(hen, 1)]));
        Assert.Equal(before + 2, Places());

        static int Places() => Owner.Items.NumberOfItem(Companions.Settings.CompanionSlotAsset!);
    }
}
