/*
 * Plays flow graphs that act on the player's horses and compares the herd before and after. Every
 * test builds its own Workshop and disposes it on leaving. Checks follow directly on Play, while
 * Start leaves the graph under way so that the test can move time on and answer the naming screen
 * before Finish.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public sealed class HorseNodeTests
{
    [Fact]
    public void Graphs_change_the_herd()
    {
        using var workshop = new Workshop();
        // Held from before the graph runs: friendship and skill are checked on this horse, while
        // the name check reads the active horse afresh.
        var (first, slots) = (Owner.Horses.Active!, Core.Get<BefriendingManager>()!.UnlockedHorseSlots);

        workshop.Play("Workshop Herd");

        Assert.Equal((2, Assets.Get<Skill>("Long Leap").Id), (Owner.Horses.GetFriendshipLevelAndPercent(first).Level, first.HorseModel.SkillId));
        Assert.Equal($"{{horseId={first.Id}}}", Workshop.Word);
        Assert.Equal(("Patches", slots + 1), (Owner.Horses.Active!.Name, Core.Get<BefriendingManager>()!.UnlockedHorseSlots));
        Assert.True(Owner.TreatPreferences.KnownTreatPreference(Assets.Get<HorseBreed>("Mutterwood Pinto"), Workshop.ItemCalled("Windfall apple")));
    }

    [Fact]
    public void A_called_horse_is_waited_for()
    {
        using var workshop = new Workshop();
        Rider.Horse.Dismount();
        workshop.Run.Step(90);
        // The move itself must succeed, or the distance check below could pass for a horse that
        // never left.
        Assert.True(OwnHorse.Mover.TeleportTo(Beside(0, 12), out _));

        workshop.Play("Workshop Whistle");

        Assert.InRange(Vector3.Distance(OwnHorse.Transform.Position, Rider.Transform.Position), 0, 5);
        Assert.False(OwnHorse.CanMount);
    }

    [Fact]
    public void A_graph_has_the_newborn_foal_named()
    {
        using var workshop = new Workshop();
        var foal = Factory.BreedTameHorses(Own(NewHorse()), Own(NewHorse()));
        workshop.Start("Workshop Foal").Run.Step(5);
        Assert.Equal(0, Screens.NumWindowsOpen);

        // One minute past the foal's term, so the naming screen that was absent above is now due.
        PassMinutes(Herd.FetusToFoalTime + 1);
        workshop.Run.Step(40).Tap(LocalizationEnum.NAMING_CHOOSE).Step(40).Tap(LocalizationEnum.APP_YES);

        workshop.Finish();
        Assert.Equal(HorseManager.DevelopmentState.FoalClaimed, Herd.GetDevelopmentState(foal));
    }
}
