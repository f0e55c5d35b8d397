namespace Bramblemane.Game;

/// <summary>Lets the <see cref="NPCAgentFlowGraph"/> on the same object decide everything.</summary>
public sealed class NPCAgentFlowGraphAgent : NPCAgent
{
    private NPCAgentFlowGraph? _flow;

    /// <summary>What the graph does, as the button should show it.</summary>
    [Authored]
    private InteractionType _interaction = InteractionType.Take;

    public override bool CanNavigateTo => _flow?.CanNavigateTo == true;

    public override bool CanActivate => _flow?.CanActivate == true;

    public override InteractionType InteractionType => _interaction;

    public override void Activate() => _flow?.Activate();

    protected override void OnStart() => _flow = Get<NPCAgentFlowGraph>();
}
