/*
 * Plays the step after a wild animal has been won: taking it home, with the places, gems, names
 * and questions that go with it. Each test enters a fresh run, puts an animal of a chosen breed
 * ahead of the rider, mostly already docile to skip the winning, and talks to it through the same
 * buttons a player uses. The results are then read from the owner's data and the befriending
 * manager. The last test is about a sick horse, which has to be cured with a light game first.
 */
using static Bramblemane.Game.BefriendingVerbs;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Wilderness;

namespace Bramblemane.Game.Tests;

public class AdoptionTests
{
    [Fact]
    public void Without_a_free_place_one_is_bought_until_there_are_no_more_to_buy()
    {
        using var run = Enter();
        // The number of free places is read once, before the first horse is added, so the
        // shrinking count does not cut the filling short.
        Enumerable.Range(0, Befriending.EmptyHorseSlots).ToList().ForEach(_ => Own(NewHorse()));
        run.TalkTo(Meet("Lull Cob", ahead: 3, HorseFSM.AIStates.Docile).SceneObject).Step(30).Picture("no free place");
        run.Tap(LocalizationEnum.WILD_BUY_PLACE).Step(60).Picture("too few gems");
        Assert.Equal((2, 5), (Screens.NumWindowsOpen, Befriending.UnlockedHorseSlots));

        // The server knows of fewer gems.
        run.Press(Key.Escape).Step(30);
        // Raises the gems on this side alone. The purchase looks affordable here and is refused by
        // the server, after which gems and places must both be as before: 40 and 5.
        Owner.Currency.UpdateHard(40);
        run.Tap(LocalizationEnum.WILD_BUY_PLACE).Step(30).Picture("not bought").Tap(LocalizationEnum.APP_OK).Step(5);
        Assert.Equal((40, 5), (Owner.Currency.Hard, Befriending.UnlockedHorseSlots));

        // Replaces the server's next answer to BuyItem, so this purchase goes through. It costs 30
        // of the 40 gems, and the horse moves straight into the sixth place, leaving none empty.
        run.Server.Faults.AnswerNext("BuyItem", "{}");
        run.Tap(LocalizationEnum.WILD_BUY_PLACE).Step(30).Do(Name()).Step(5);
        Assert.Equal((10, 6, 0), (Owner.Currency.Hard, Owner.Horses.Befriended.Count, Befriending.EmptyHorseSlots));

        // Sets the limit to the six places already unlocked, so there is none left to buy. The
        // dialogue then offers neither taking home nor buying, just a look at the animals, and
        // closing it leaves the horse docile where it is.
        Befriending.AvailableHorseSlots = 6;
        var last = Meet("Lull Cob", ahead: 3, HorseFSM.AIStates.Docile);
        run.TalkTo(last.SceneObject).Step(30).Picture("no place to buy");
        Assert.Equal(
            [false, false, true],
            new[] { LocalizationEnum.WILD_TAKE_HOME, LocalizationEnum.WILD_BUY_PLACE, LocalizationEnum.WILD_SEE_ANIMALS }
                .Select(key => Widget.FindPlace(new LocalizationKey(key).Text) is not null));
        run.Press(Key.Escape).Step(5);
        Assert.Equal((true, 6), (last.Wild.IsDocile, Owner.Horses.Befriended.Count));
    }

    [Fact]
    public void A_horse_that_has_a_name_keeps_it_and_brings_its_own_place()
    {
        using var run = Enter();
        // Counted before the horse joins. The herd grows by one and the count stays equal, so a
        // place must have come with the horse. No naming step is played either, and the name is
        // still set.
        var free = Befriending.EmptyHorseSlots;
        run.TalkTo(Meet("Gate Filly", ahead: 3, HorseFSM.AIStates.Docile).SceneObject).Tap(LocalizationEnum.WILD_TAKE_HOME).Step(5);
        Assert.Equal(("Hither", free), (Owner.Horses.Befriended[^1].Name, Befriending.EmptyHorseSlots));
    }

    [Fact]
    public void Whoever_has_no_horse_rides_the_new_one_even_if_the_game_ends_as_it_joins()
    {
        using var run = Enter();
        var former = Owner.Horses.Active!;
        HorseFactoryManager.RemoveFromWorld(former);
        Owner.Horses.Remove(former);
        run.TalkTo(Meet("Gate Filly", ahead: 3, HorseFSM.AIStates.Docile).SceneObject);
        // Stops the tap's steps as soon as the herd is no longer empty, which is the earliest
        // moment a quitting player could leave. The horse must already be the active one then,
        // before the remaining steps bring it into the world as the horse to ride.
        run.Do(Verbs.Tap(LocalizationEnum.WILD_TAKE_HOME).TakeWhile(_ => Owner.Horses.Befriended.Count == 0));
        Assert.Equal("Hither", Owner.Horses.Active?.Name);
        run.Step(5);
        Assert.Equal(Owner.Horses.Active, OwnHorse.HorseData.Data!.Entry);
    }

    [Theory]
    [InlineData(LocalizationEnum.APP_YES, "Mill cat")]
    [InlineData(LocalizationEnum.APP_NO, "Kitchen hen")]
    public void The_player_chooses_which_companion_comes_along(LocalizationEnum answer, string comesAlong)
    {
        using var run = Enter();
        var companions = Core.Get<CompanionManager>()!;
        // Makes the hen active and puts her in the world, because the question comes up when a
        // companion is already along. Yes brings the cat and No keeps the hen; both are owned
        // either way, and just one is in the world.
        companions.SetActive(companions.AddCompanion(Assets.Get<CompanionBreed>("Kitchen hen"), null, AnimalSourceType.Given));
        GameLevel.Instance!.SpawnCompanion();
        var cat = Meet("Mill cat", ahead: 4);
        run.Win(cat).Do(Touch()).SeeRewards().TalkTo(cat.SceneObject).Do(Name()).Step(40).Picture("which companion").Tap(answer).Step(5);

        Assert.Equal((comesAlong, 2), (Assert.Single(SceneLoader.FindAll<CompanionData>()).Data!.Breed.Name, Owner.Companions.Befriended.Count));
    }

    [Fact]
    public void A_sick_horse_is_well_when_the_light_has_been_held_to_its_head()
    {
        using var run = Enter();
        var horse = (Horse)Meet("Withers Grey", ahead: 5, HorseFSM.AIStates.Sick);
        run.Step(60).Picture("sick 1");
        Assert.Null(Befriending.ActiveBefriendingAnimal);

        run.GoTo(horse.SceneObject, near: 1.7f).TapOn(horse.SceneObject).Step(60).Picture("sick 2").Press(Key.Escape).Step(30);
        Assert.Equal((HorseFSM.AIStates.Sick, 0), (horse.FSM.CurrentState, Screens.NumWindowsOpen));

        // Activates the horse twice in a row; the Single below shows that one light game was
        // started and not two.
        horse.NPCAgent.Activate();
        horse.NPCAgent.Activate();
        run.Step(30);
        var game = Assert.Single(SceneLoader.FindAll<LightWhisperingGame>());
        // Stops short of the cure on purpose. After letting go the progress must fall back to
        // column 0 and stay there for 200 steps; the second attempt is held until the horse bolts,
        // which ends the game.
        run.Whisper(() => game.Column == 3);
        run.Picture("sick 3").LetGo().StepUntil(() => game.Column == 0).Step(200);
        Assert.Equal(0, game.Column);

        run.Whisper(() => horse.Wild.IsPanicking);
        run.LetGo().AssertPlayable();
    }
}
