/*
 * Takes one foal from the choice of its parents to the day it can be ridden. The test goes through
 * the screens as a player would, moves the clock past each stage of growth, and checks the herd,
 * the cards and the world in between. Each stage builds on the one before, so the order of the
 * steps is fixed.
 */
using static Bramblemane.Game.Tests.Herding;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Shopping;

namespace Bramblemane.Game.Tests;

public sealed class BreedingTests
{
    [Fact]
    public void Two_horses_and_one_blanket_make_one_foal_which_is_named_and_grows_up()
    {
        using var run = Begin("Stable at Lastgate").Step(30);
        AddHorse("Dam", "Mutterwood Pinto");
        AddHorse("Sire", "Withers Grey");
        Owner.Horses.GoOnForage(AddHorse("Away"), 600, ForageSceneType.FoxCave);
        Owner.Items.AddItem(Item("Shared blanket"), 2);

        // At its end the rack keeps a player furthest from its middle.
        Rider.Controller.TeleportTo(Verbs.Find("straw corner")!.Transform.Position - new Vector3(2.4f, 0, 0));
        run.Step(30).TalkTo("straw corner").Step(30).Open("first parent").Open("Dam").Open(LocalizationEnum.HERD_CHOOSE).Open("second parent").Picture("parents");
        // Away is out on a trip and Dam is already the first parent, so neither may be picked as
        // the second. Sorting the names makes the check independent of the order in which cards
        // are found.
        Assert.Equal(["Away", "Dam"], SceneLoader.FindAll<CollectionCardMount>().Where(card => !card.Active).Select(card => card.SceneObject.Name).Order());
        run.Open("Sire").Open(LocalizationEnum.HERD_CHOOSE);
        // Both parents are chosen, but the blanket is still missing.
        Assert.False(CanTap(LocalizationEnum.FOAL_MAKE));
        Assert.Equal(BreedingParentsTimelineAnimator.TriggerId.Step3, Shown<BreedingParentsTimelineAnimator>().CurrentStep);
        run.Dismiss().Open(LocalizationEnum.APP_NO).Open("blanket").Choose("Shared blanket").Picture("breeding").DoubleClick("make");
        // The button was clicked twice with two blankets at hand, so one foal and one blanket left
        // mean that the second click did nothing.
        var foal = Assert.Single(Owner.Horses.Befriended, horse => horse.Bred is not null);
        Assert.Equal(1, Count("Shared blanket"));

        run.Dismiss().Open(LocalizationEnum.MENU_HERD).Picture("foal awaited");
        Assert.Single(SceneLoader.FindAll<CollectionCardMount>(), card => !card.Active && card.SceneObject.Name == "");
        // One minute more than the stage lasts keeps the check off the exact limit.
        PassMinutes(Herd.FetusToFoalTime + 1);
        run.Dismiss().StepUntil(() => HorseFactoryManager.FindInWorld(foal).Length == 1).Step(30).Picture("foal born");
        run.TalkTo("straw corner").Step(30).TakeTheName();
        Assert.Single(HorseFactoryManager.FindInWorld(foal));
        run.Open(LocalizationEnum.MENU_HERD).Open(foal.Name).Picture("foal");
        Assert.Equal((false, false), (CanTap(LocalizationEnum.HERD_RIDE), CanTap(LocalizationEnum.HERD_RELEASE)));

        PassMinutes(Herd.FoalToAdultTime + 1);
        // The page is left and opened again, and now offers the ride it refused the foal.
        run.Open(LocalizationEnum.HERD_BACK).Open(foal.Name).Picture("foal grown").Open(LocalizationEnum.HERD_RIDE);
        Assert.Same(OwnHorse, Assert.Single(HorseFactoryManager.FindInWorld(foal)));
    }
}
