namespace Bramblemane.Game;

/// <summary>Starts a graph the first time its element is clicked.</summary>
[OnRectangle]
public sealed class UIRunFlowOnClick : FlowGraphRunnerBehaviour, IPointerClick
{
    [Required]
    [Authored]
    private FlowGraph? _flow;

    public void OnPointerClick(PointerEvent pointer) => Init(_flow);
}
