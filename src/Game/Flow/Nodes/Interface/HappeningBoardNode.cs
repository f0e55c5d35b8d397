/*
 * Opens the injected happening board when Show runs; no port follows, so the chain ends here.
 */
namespace Bramblemane.Game;

/// <summary>Shows the running happening.</summary>
public sealed class HappeningBoardNode : FlowRunnerNode
{
    private readonly Injected<HappeningBoard> _happeningBoard = new();

    [RunnerInput]
    public void Show() => _happeningBoard.Required.Open();
}
