namespace Bramblemane.Game;

/// <summary>Whistles for the player's horse and goes on when it stands; without one the chain ends here.</summary>
public sealed class CallForHorseNode : FlowRunnerNode
{
    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void OnRun()
    {
        if (Player is { } player && player.Horse.ActiveHorse.OrNone() is { } horse)
        {
            horse.WhistleFor(player);
            GetFlowState().StartRoutine(CoWaitFor(horse, GetFlowNeedle()));
        }
    }

    /// <summary>A horse that is exchanged on its way must not hold up the story.</summary>
    private IEnumerator<Wait?> CoWaitFor(Horse horse, FlowNeedle needle)
    {
        yield return null;
        yield return Wait.While(() => horse.IsAlive() && (horse.Mover.PathPending || !horse.Mover.IsStandingStill));
        ContinuePort(needle, OnComplete);
    }
}
