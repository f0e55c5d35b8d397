/*
 * Sends each stage of a foal's development out through a port of its own: Fetus, FoalUnclaimed and
 * FoalClaimed are matched by name, and any other state, even one added later, leaves through
 * OnFoalGrownUp.
 */
namespace Bramblemane.Game;

/// <summary>A foal is on its way to a grown horse.</summary>
public sealed class EventFoalDevelopmentNode : FlowBaseEventManagerNode<Horse.FoalDevelopmentEvent>
{
    public RunnerOutput OnFetusCreated;
    public RunnerOutput OnFoalBorn;
    public RunnerOutput OnFoalPickedUp;
    public RunnerOutput OnFoalGrownUp;

    protected override void HandleEvent(Horse.FoalDevelopmentEvent ev) => ExecutePort(ev.FoalState switch
    {
        HorseManager.DevelopmentState.Fetus => OnFetusCreated,
        HorseManager.DevelopmentState.FoalUnclaimed => OnFoalBorn,
        HorseManager.DevelopmentState.FoalClaimed => OnFoalPickedUp,
        _ => OnFoalGrownUp,
    });
}
