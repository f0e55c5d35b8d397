namespace Bramblemane.Game;

/// <summary>Lets only one person or thing of the world be clicked, points at it, and ends when the player turns to it by any means.</summary>
public sealed class TutorialTapToInteract : TutorialWindow, IPointerClick
{
    private const float DegreesPerSecond = 240;

    private readonly List<NPCAgent> _tempAgents = [];
    private Transform? _target;

    [Authored]
    [Required]
    private string _sceneObjectNameToTap = "";

    /// <summary>From the ground to where one would click.</summary>
    [Authored]
    private Vector3 _pointAt = new(0, 1.2f, 0);

    [Inject]
    private TutorialManager _tutorialManager = null!;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (GameLevel.Instance?.Player?.NPCS is { } npcs
            && npcs.FindNPCAgentOnScreenPosition(_tempAgents, new Vector3(pointer.Position, 0))
            && _tempAgents[0].SceneObject is var tapped
            && tapped.Name == _sceneObjectNameToTap)
        {
            npcs.TalkToNPC(tapped, canWalk: true);
            Close();
        }
    }

    protected override void Begin()
    {
        this.Listen<Player.TalkedToNPCEvent>(_ => Close());
        _target = SceneLoader.FindAll<NPCAgent>().FirstOrDefault(agent => agent.SceneObject.Name == _sceneObjectNameToTap)?.Transform;
        _tutorialManager.ShowPressGestureOverTransform(_target, worldSpaceOffset: _pointAt);
    }

    /// <summary>The camera settles behind the player: one who looked elsewhere would lose sight of what is to be clicked.</summary>
    protected override void OnStep()
    {
        if (_target is not null && GameLevel.Instance?.Player is { Horse.IsMounted: false } player)
        {
            player.Transform.LookAt(_target.Position, DegreesPerSecond);
        }
    }

    protected override void OnDestroy()
    {
        _tutorialManager.OrNone()?.DestroyPressGestureTutorial();
        base.OnDestroy();
    }
}
