/*
 * Reacts when one particular critter changes state, provided that the states, the species and both
 * counters match.
 */
namespace Bramblemane.Game;

/// <summary>A small wild animal does something else from now on.</summary>
public sealed class EventCritterStateChangedNode : FlowBaseEventManagerNode<Companion.ChangeStateEvent>
{
    public NodeCompanionHelper.CompanionType TargetCompanion;

    [Required]
    public Species? Species;

    public CritterController.CritterAIStates CurrentState;

    public CritterController.CritterAIStates PreviousState;

    /// <summary>How often it has been curious since the player came near.</summary>
    public int CounterInterested = AnyNumber;

    public int CounterAlerted = AnyNumber;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Companion.ChangeStateEvent ev)
    {
        var wild = ev.Critter.Get<WildAnimal>();
        // The critter must be the very object that FindCompanion returns for TargetCompanion. A
        // state of None accepts all states, but Species has no such value and is compared each
        // time. A critter without a WildAnimal hands null to the counter checks.
        if (NodeCompanionHelper.FindCompanion(TargetCompanion) == ev.Critter.SceneObject
            && (CurrentState == CritterController.CritterAIStates.None || CurrentState == ev.State)
            && (PreviousState == CritterController.CritterAIStates.None || PreviousState == ev.FromState)
            && Species == ev.Critter.Get<CompanionData>()?.Data?.Breed.Species
            && Fits(CounterInterested, wild?.CounterInterested)
            && Fits(CounterAlerted, wild?.CounterAlerted))
        {
            ExecutePort(OnEvent);
        }
    }
}
