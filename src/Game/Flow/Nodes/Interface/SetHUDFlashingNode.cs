/*
 * Raises a FlashingButtonEvent for the chosen button through the EventManager; with Undefined it
 * raises nothing and ends quietly.
 */
namespace Bramblemane.Game;

/// <summary>Lets a button of the HUD flash.</summary>
public sealed class SetHUDFlashingNode : FlowRunnerNode
{
    public HUD.FlashingButtonEvent.ButtonType Button;

    [RunnerInput]
    public void Run()
    {
        if (Button != HUD.FlashingButtonEvent.ButtonType.Undefined)
        {
            EventManager<HUD.FlashingButtonEvent>.Invoke(new(Button));
        }
    }
}
