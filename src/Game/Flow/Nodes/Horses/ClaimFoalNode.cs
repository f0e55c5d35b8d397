namespace Bramblemane.Game;

/// <summary>Lets the player name the foal that waits; without one the chain ends here.</summary>
public sealed class ClaimFoalNode : FlowRunnerNode
{
    private readonly Injected<HorseFactoryManager> _horseFactoryManager = new();

    [Later]
    public RunnerOutput OnNamingDone;

    [RunnerInput]
    public void OnRun() => _horseFactoryManager.Required.ClaimFoal(Continuation(OnNamingDone));
}
