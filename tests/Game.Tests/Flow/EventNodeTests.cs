/*
 * Plays real stretches of the game and checks that the event nodes of graphs wake up to them. Each
 * test first makes an Ears with the nodes it expects to hear, then acts through the helpers of
 * Meadow, Wilderness and Workshop, and at the end demands that Unheard is empty. The ears must
 * exist before the first act, since an event that nobody listens to yet is lost. A node that stays
 * silent is named by the failing assertion.
 */
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Wilderness;

namespace Bramblemane.Game.Tests;

/// <summary>Event nodes woken by what really happens in the game, not by events that a test makes up.</summary>
public sealed class EventNodeTests
{
    [Fact]
    public void Graphs_hear_how_animals_are_won()
    {
        using var run = Enter();
        using var ears = new Ears("""
            ToggleBefriendingMenu OnToggledOn; AnimalZoneInteraction OnEnter; RollBait OnItem, Item: Windfall apple; FinishedEatingBait OnEvent
            TreatPreferenceDiscovered OnLearnLike; HorseStateChanged OnEvent, Target: EventHorse, CurrentState: Docile; AnimalBefriended OnEvent
            HorseBefriended OnEvent, RequiredBreed: Lull Cob; OnBefriendingSceneToggle OnEvent; HorseAdded OnEvent; AnimalAdded OnEvent
            ItemChanged2 OnRemoved; Noise OnEvent, NoiseType: WalkStep; WindowChanged OnOpened, Any: true; GameMode OnNotGame; PetBefriended OnEvent
            CritterStateChanged OnEvent, TargetCompanion: ClosestWild, Species: Critters
            """);

        var (cob, apple) = (Meet("Lull Cob"), Carry("Windfall apple"));
        run.Do(BefriendingVerbs.Approach(cob)).Do(BefriendingVerbs.Throw(apple));
        // The animal eats in its own time, so the node itself serves as the signal to go on: its
        // name leaves Unheard when the apple is finished. The creeping that follows starts only
        // then.
        run.StepUntil(() => !ears.Unheard.Contains("FinishedEatingBait"), mostSeconds: 90, "the end of the apple");
        run.Do(BefriendingVerbs.Creep(cob, apple, () => cob.Wild.IsInterested), mostSeconds: 180).Do(BefriendingVerbs.Touch()).Step(60);
        run.TalkTo(cob.SceneObject).Tap(LocalizationEnum.WILD_TAKE_HOME).Do(BefriendingVerbs.Name()).Step(120);
        ReturnToTheClearing();
        run.Step(30).Win(Meet("Hedgepig")).Do(BefriendingVerbs.Touch()).Step(60);

        Assert.Empty(ears.Unheard);
    }

    [Fact]
    public void Graphs_hear_to_whom_the_player_turns_and_which_gifts_a_level_brings()
    {
        using var run = Errands.Play("Wetfoot Meadow");
        // The second text adds a node that listens to nothing. It only supplies the object of
        // Maud, to which the first node's NPCSceneObject is wired.
        using var ears = new Ears(
            "NpcAgentActivated OnTapped, NPCSceneObject: {from: maud.SceneObject}; HarmonyRewardsReceived OnReceived, Level: 1",
            "maud: {is: SceneObjectActorNode, Actor: Maud}");
        run.JumpTo("Maud").TalkTo("Maud").Answer(LocalizationEnum.UI_NPCMENU_CLOSE);
        Owner.Harmonies.SetLevel(Errands.Hooves, 1);
        run.ReadOn();

        Assert.Empty(ears.Unheard);
    }

    [Fact]
    public void Graphs_hear_what_the_player_gets_and_where_the_player_goes()
    {
        using var workshop = new Workshop();
        using var ears = new Ears("""
            ItemChanged OnItemAdded, Item: Windfall apple; CurrencyChanged OnSoft; PickedUpItem2 OnEvent; PickedUpItem OnTag, Tag: AppleRed
            CustomizationChanged2 OnSet; CustomizationChanged OnItemEquipped, Item: Felt hat; MountChanged OnMounted; HorseActiveChanged OnEvent
            AnimalActiveChanged OnEvent; AnimalFriendshipLevelUp OnEvent; HarmonyLevelChanged OnEvent, Harmony: Wool; PetChanged OnSelected
            FoalDevelopment OnFetusCreated; NpcFriendAdded OnEvent; FriendshipLevelIncreased OnEvent; TimeOfDayChanged ToNightTime
            StorageParameterChanged OnChanged, Parameter: Workshop Word; Area OnWillChange, To: Wornstone
            """);
        var joss = Assets.Get<ActorProfile>("Joss");

        workshop.Play("Workshop Pockets").Play("Workshop Wardrobe").Run.GoTo(workshop["post"], near: 0.6f).Step(30);
        Rider.Horse.Dismount();
        workshop.Run.Step(90);
        Rider.Horse.Mount(OwnHorse);
        workshop.Play("Workshop Herd");
        Owner.Horses.SetActive(OwnHorse);
        PetTests.Bring("Mill cat");
        Factory.BreedTameHorses(Own(NewHorse()), Own(NewHorse()));
        Owner.NPCFriends.Add(joss);
        Core.Get<NPCFriendsManager>()!.SetFriendshipLevel(joss, 1);
        // Moves the clock on by five minutes at a time until night has been heard, and for one day
        // at most, which is 288 rounds. If night never comes the loop ends all the same and the
        // last assertion reports it.
        for (var minutes = 0; minutes < 24 * 60 && ears.Unheard.Contains("TimeOfDayChanged"); minutes += 5)
        {
            PassMinutes(5);
            workshop.Run.Step(2);
        }

        // Leaving for another area comes last, because everything before it happens in the
        // workshop.
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Wornstone"));
        workshop.Run.WaitForArea("Wornstone");

        Assert.Empty(ears.Unheard);
    }
}
