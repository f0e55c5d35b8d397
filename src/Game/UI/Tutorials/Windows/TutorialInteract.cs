namespace Bramblemane.Game;

/// <summary>Points out the button for whoever is near, until the player has turned to somebody or nobody is near any more.</summary>
public sealed class TutorialInteract : TutorialWindow
{
    private readonly List<NPCAgent> _agents = [];

    [Authored]
    [Required]
    private HUDInteractButton _interactButton = null!;

    [Authored]
    [Required]
    private Label _textTitle = null!;

    [Authored]
    private float _textDelayUntilShow = 0.5f;

    protected override void Begin()
    {
        this.Listen<Player.TalkedToNPCEvent>(_ => Close());
        _textTitle.SceneObject.ActiveSelf = false;
        new TweenSequence(this).Hold(_textDelayUntilShow).Call(() => _textTitle.SceneObject.ActiveSelf = true);
    }

    /// <summary>The button hides whenever something covers the window.</summary>
    protected override void OnStep()
    {
        if (!IsAnybodyNear())
        {
            Close();
            return;
        }

        if (!_interactButton.Visible)
        {
            _interactButton.Show(instantTransition: true);
            _interactButton.Flashing = true;
        }
    }

    private bool IsAnybodyNear()
    {
        _agents.Clear();
        if (GameLevel.Instance?.Player?.NPCS.FirstSearchNPC is { } npc)
        {
            NPCAgentUtils.GetAgents(_agents, npc, checkActivatable: true);
        }

        return _agents.Count > 0;
    }
}
