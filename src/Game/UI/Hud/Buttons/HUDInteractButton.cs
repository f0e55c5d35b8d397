/*
 * Polls on each step for the NPC that the player's search puts first, and turns its agents'
 * answers into an icon and an enabled state. The last result is remembered, so the scene is
 * touched only when something changes. A click talks to the NPC found by the latest poll.
 */
namespace Bramblemane.Game;

/// <summary>Does what can be done with whatever the player stands beside. With nothing there it cannot be seen or touched.</summary>
public sealed class HUDInteractButton : HUDComponent
{
    [Inject]
    private GameLevel _gameLevel = null!;

    private readonly List<NPCAgent> _agents = [];

    [Sibling]
    private CanvasGroup _canvasGroup = null!;

    private SceneObject? _npc;
    private InteractionType _stateInteractionType;
    private bool _stateEnabled;

    [Required]
    [Authored]
    private SceneObject _iconHand = null!;

    [Required]
    [Authored]
    private SceneObject _iconTalk = null!;

    /// <summary>For what is cleared or used, so that the button is never blank.</summary>
    [Authored]
    private SceneObject? _iconOther;

    public void OnClick()
    {
        // The NPC is left from an earlier step and may have been destroyed since.
        if (_npc is { } npc && npc.IsAlive())
        {
            _gameLevel.Player?.NPCS.TalkToNPC(npc, canWalk: false);
        }
    }

    protected override void OnWake()
    {
        // Both are set outright, because OnStep acts only on a difference from the remembered
        // values.
        ShowEnabled(isEnabled: false);
        ShowIcon(InteractionType.None);
    }

    protected override void OnStep()
    {
        if (!Visible || _gameLevel.Player is not { } player)
        {
            return;
        }

        _npc = player.NPCS.FirstSearchNPC;
        _agents.Clear();
        if (_npc is not null)
        {
            NPCAgentUtils.GetAgents(_agents, _npc);
        }

        var type = InteractionType.None;
        var isEnabled = false;
        // The last agent with a type decides the icon, while one that can activate is enough to
        // enable: Take, None, Talk gives Talk. No agents give None and false, which hides the
        // button.
        foreach (var agent in _agents)
        {
            type = agent.InteractionType != InteractionType.None ? agent.InteractionType : type;
            isEnabled |= agent.CanActivate;
        }

        if (type != _stateInteractionType)
        {
            ShowIcon(type);
        }

        if (isEnabled != _stateEnabled)
        {
            ShowEnabled(isEnabled);
        }
    }

    private void ShowIcon(InteractionType type)
    {
        _stateInteractionType = type;
        _iconHand.ActiveSelf = type == InteractionType.Take;
        _iconTalk.ActiveSelf = type == InteractionType.Talk;
        _iconOther?.ActiveSelf = type is InteractionType.Clear or InteractionType.Interact;
    }

    private void ShowEnabled(bool isEnabled)
    {
        _stateEnabled = isEnabled;
        // Alpha alone would leave an unseen button catching taps. Visible stays true here, so
        // OnStep goes on polling.
        _canvasGroup.Interactable = _canvasGroup.BlocksRaycasts = isEnabled;
        _canvasGroup.Alpha = isEnabled ? 1 : 0;
    }
}
