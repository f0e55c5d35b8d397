namespace Bramblemane.Game;

/// <summary>Says which buttons a HUD shows. One that is left empty comes back when the graph ends.</summary>
public sealed class SetHUDStateNode : FlowRunnerNode
{
    private readonly Injected<UIManager> _uiManager = new();

    [Required]
    public HUDHandle? HudHandle;

    public HUD.State State;
    public bool ForceState;
    public bool OverridePrevoiusState;
    public RunnerOutput OnFinished;

    [RunnerInput]
    public void OnRun()
    {
        var handle = HudHandle ?? throw NodeError("No HUD Handle");
        var hud = _uiManager.Required.GetHUD(handle) ?? throw NodeError("Can't find HUD with handle", handle.Name);
        var former = hud.CurrentState?.State is { } shown and not HUD.State.Empty ? shown : HUD.State.Main;
        FlowHold.ForgetAll(FlowHold.Kind.HUD);
        hud.SetState(State, ForceState, OverridePrevoiusState);
        if (State == HUD.State.Empty)
        {
            FlowHold.Take(GetFlowState(), FlowHold.Kind.HUD, () => Refill(hud, former));
        }

        ExecutePort(OnFinished);
    }

    private static void Refill(HUD hud, HUD.State state)
    {
        // When the graph ends with its area, showing the buttons again would wake them after their managers have gone.
        if (GameLevel.IsValid && hud is { IsActiveAndEnabled: true, CurrentState.State: HUD.State.Empty })
        {
            hud.SetState(state, overridePrevoiusState: true);
        }
    }
}
