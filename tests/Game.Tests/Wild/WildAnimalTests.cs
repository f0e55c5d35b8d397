/*
 * Checks when a wild horse takes notice of the player, which noises make it anxious, how it
 * reports its changes of state, and which model and data a companion receives. Each test starts
 * its own run, places its own animals in it and ends the run by leaving scope. Noticing and state
 * changes are worked out as the game runs, so those tests call run.Step between a change and the
 * look at its outcome.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class WildAnimalTests
{
    [Fact]
    public void The_sphere_notices_the_player_for_as_long_as_it_is_wide_enough_and_the_animal_wild()
    {
        using var run = Begin();
        var befriending = GameLevel.Instance!.SceneObject.Get<BefriendingManager>()!;
        Place(NewHorse(), -3, 0).WildHorse.SetDetectionTriggerNormalRadius();
        var horse = NewWildHorse(ahead: 12);
        // Select is lazy: the changes happen one by one while Assert.Equal walks the sequence, and
        // walking it twice would repeat them. The empty first action reads the outcome for the
        // radius the horse is created with.
        var noticed = new Action[] { () => { }, horse.Wild.SetDetectionTriggerBigRadius, horse.Wild.SetDetectionTriggerMinimizeRadius }.Select(change =>
        {
            change();
            run.Step(3);
            return befriending.ActiveBefriendingAnimal;
        });

        Assert.Equal([null, horse, null], noticed);
    }

    [Fact]
    public void Only_the_player_and_a_ridden_horse_nearby_make_a_horse_anxious()
    {
        using var run = Begin();
        var (horse, other, far, own) = (NewWildHorse(ahead: 6), NewWildHorse(ahead: 9), NewWildHorse(ahead: 25), GameLevel.Instance!.ActiveHorse!);
        run.Step(2);
        // Sets the anxiety up anew for each probe, so that results do not add up. An answer of -1
        // means the noise was refused, while 0 means it was accepted but gave no points, as with
        // adds: false.
        float Anxiety(Horse listener, NoiseType type, Component from, bool adds = true)
        {
            listener.Wild.SetupAnxiety(100);
            return listener.Get<HorseStateTame>()!.TestNoise(new(type, from.SceneObject), adds) ? listener.Wild.Points : -1;
        }

        Assert.Equal((60, 0, -1), (Anxiety(horse, NoiseType.WalkStep, Rider), Anxiety(horse, NoiseType.WalkStep, Rider, adds: false), Anxiety(far, NoiseType.WalkStep, Rider)));
        Assert.All([horse, other, own], harmless => Assert.Equal(-1, Anxiety(horse, NoiseType.HorseRunStep, harmless)));
        Assert.False(horse.Get<HorseStateTameWalking>()!.TestNoise(new(NoiseType.WalkStep, Rider.SceneObject), addOnNoise: true));

        Rider.Horse.Mount(own);
        Assert.Equal((100, true), (Anxiety(horse, NoiseType.HorseRunStep, own), horse.Wild.IsFull));
        horse.Wild.RemoveHitPointsPercent(50);
        Assert.Equal((100, 99), (horse.Wild.PreviousPoints, horse.Wild.Points));
    }

    [Fact]
    public void A_horse_tells_of_every_change_of_state_once_and_begins_with_the_last_one_asked_for()
    {
        using var run = Begin();
        var horse = NewWildHorse(ahead: 6);
        var changes = new List<string>();
        using var listener = new Listener<Horse.ChangeStateEvent>(changed => changes.Add($"{changed.FromState} to {changed.State}"));
        horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        run.Step(2);
        // Asking again for the current state adds no entry, and neither does destroying the horse.
        // The Tame state given at creation is missing from the list too, because TameGracing took
        // its place before the first step.
        horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        horse.SetTame();
        horse.SceneObject.Destroy();
        run.Step();

        Assert.Equal(["None to TameGracing", "TameGracing to Tame"], changes);
    }

    [Fact]
    public void A_companion_gets_the_model_of_its_breed_unless_it_brings_its_own()
    {
        using var run = Begin().ExpectErrors(1);
        var companions = Core.Get<CompanionManager>()!;
        var fox = companions.AddCompanion(Assets.Get<CompanionBreed>("Chalk fox"), null, AnimalSourceType.Befriended);
        // PreInstantiate names no receiver: the data goes to the CompanionData added next. Each
        // call must therefore come before its own Add, and nobody, added without such a call, ends
        // with null Data.
        CompanionData.PreInstantiate(companions.GenerateDataInstance(fox), spawnMesh: true);
        var wild = SceneObject.Create("wild").Add<CompanionData>();
        CompanionData.PreInstantiate(companions.GenerateDataInstance(fox), spawnMesh: false);
        var pet = Assets.Get<Template>("Cat look").Instantiate().Add<CompanionData>();
        var nobody = SceneObject.Create("nobody").Add<CompanionData>();

        Assert.Equal(("Fox look", "Cat look", null), (wild.Animator!.SceneObject.Name, pet.Animator!.SceneObject.Name, nobody.Data));
        Assert.Equal((true, false), (companions.HasCompanion(wild.Data!.Skill, 1), companions.HasCompanion(wild.Data.Breed, 2)));
        Assert.False(companions.HasCompanion(Assets.Get<CompanionBreed>("Mill cat"), 0));
    }

    private static Horse NewWildHorse(float ahead) => Factory.CreateWildHorse(NewHorse(), Beside(0, ahead), Quaternion.Identity, HorseFSM.AIStates.Tame);
}
