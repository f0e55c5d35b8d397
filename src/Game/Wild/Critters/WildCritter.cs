/*
 * Answers the questions that WildAnimal asks about mood and breed from the sibling controller and
 * companion data, and returns the animal to idling when befriending ends.
 */
namespace Bramblemane.Game;

/// <summary>What makes a small animal wild.</summary>
public sealed class WildCritter : WildAnimal
{
    [Sibling]
    private CompanionData _companionData = null!;

    [Sibling]
    private CritterController _critterController = null!;

    public override bool IsPanicking => _critterController.IsPanicking;

    public override bool IsAlerted => _critterController.IsAlerted;

    public override bool IsInterested => _critterController.IsInterested;

    public override bool IsDocile => _critterController.IsDocile;

    public override float BaitEatingTimeMultiplier => 1;

    /// <summary>
    /// Throws while the companion data has no Data.
    /// </summary>
    public override AnimalBreed Breed => _companionData.Data!.Breed;

    protected override void OnBefriendingEnded()
    {
        // One that is on the run gets its sphere back where it arrives.
        if (_critterController.CurrentAIState is CritterController.CritterAIStates.Panic or CritterController.CritterAIStates.Fleeing && TriggerRadius == 0)
        {
            // The radius must be 0 for both states, since the pattern's "or" binds before "&&". A
            // fleeing animal with a radius left goes on to idle below.
            return;
        }

        _critterController.SetIdling();
        BaitController.ClearBait();
        SetDetectionTriggerNormalRadius();
    }
}
