using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>What makes a horse or alpaca wild: it ties the player's attempt to the horse's states, and reports one that failed.</summary>
public sealed class HorseWild : WildAnimal
{
    [Sibling]
    private Horse _horse = null!;

    public override bool IsPanicking => IsIn(HorseFSM.AIStates.Panic);

    public override bool IsAlerted => IsIn(HorseFSM.AIStates.Alerted);

    public override bool IsInterested => IsIn(HorseFSM.AIStates.Interested);

    public override bool IsDocile => IsIn(HorseFSM.AIStates.Docile);

    /// <summary>The player has only just given up. That it runs off from somebody who still stands beside it is no failure.</summary>
    public bool IsGivenUp { get; set; }

    /// <summary>A sick one takes no treats, and lets the player come.</summary>
    public override bool IsShy => base.IsShy && !IsIn(HorseFSM.AIStates.Sick);

    public override float BaitEatingTimeMultiplier => Breed.EatingSpeed;

    public override AnimalBreed Breed => _horse.HorseData.Data!.Breed;

    protected override void OnBefriendingEnded()
    {
        if (IsDocile)
        {
            SetDetectionTriggerMinimizeRadius();
        }
        else if (!IsPanicking && !IsIn(HorseFSM.AIStates.Tame))
        {
            IsGivenUp = true;
            _horse.FSM.SetState(HorseFSM.AIStates.Gracing);

            // One that still grazes has no change of state to make it forget the treat.
            BaitController.ClearBait();
            SetDetectionTriggerNormalRadius();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<Horse.ChangeStateEvent>(OnHorseChangedState);
    }

    private void OnHorseChangedState(Horse.ChangeStateEvent changed)
    {
        if (changed.Horse != _horse || changed.State is not (HorseFSM.AIStates.Panic or HorseFSM.AIStates.Gracing))
        {
            return;
        }

        // The report names the treat, so the treat goes after it.
        if (changed.State == HorseFSM.AIStates.Panic && !IsGivenUp)
        {
            ReportFailure();
        }

        BaitController.ClearBait();
    }

    private void ReportFailure()
    {
        EventManager<Animal.BefriendingFailedEvent>.Invoke(new(SceneObject));
        AnalyticsHelper.Event(
            Events.HorseAction.Spooked,
            (Keys.Type, Breed.Id),
            (Keys.Rarity, ((int)Breed.SpeciesTier).ToString(CultureInfo.InvariantCulture)),
            (Keys.Value, BaitController.TreatId),
            (Keys.Reason, BaitController.HaveSelectedBait ? Values.IgnoredTreat : Values.TreatFinished));
    }

    private bool IsIn(HorseFSM.AIStates state) => _horse.FSM.CurrentState == state;
}
