namespace Bramblemane.Game;

/// <summary>What makes a horse or alpaca wild.</summary>
public sealed class HorseWild : WildAnimal
{
    [Sibling]
    private Horse _horse = null!;

    public override bool IsPanicking => IsIn(HorseFSM.AIStates.Panic);

    public override bool IsAlerted => IsIn(HorseFSM.AIStates.Alerted);

    public override bool IsInterested => IsIn(HorseFSM.AIStates.Interested);

    public override bool IsDocile => IsIn(HorseFSM.AIStates.Docile);

    public override float BaitEatingTimeMultiplier => _horse.HorseData.Data!.Breed.EatingSpeed;

    private RedLightGreenLightData? Distances => _horse.HorseData.Data?.Breed.RedLightGreenLight;

    public override void SetDetectionTriggerNormalRadius() => SetDetectionTriggerRadius(Distances?.BefriendHorseDistance ?? 0);

    public override void SetDetectionTriggerBigRadius() => SetDetectionTriggerRadius(Distances?.DisengageHorseDistance ?? 0);

    protected override void OnPlayerToggleBefriending(Animal.ToggleBefriending toggled) =>
        IsPlayerBefriending = toggled.Befriending && ReferenceEquals(toggled.Animal, _horse);

    private bool IsIn(HorseFSM.AIStates state) => _horse.FSM.CurrentState == state;
}
