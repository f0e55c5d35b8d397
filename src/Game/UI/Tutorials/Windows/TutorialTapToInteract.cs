namespace Bramblemane.Game;

/// <summary>Lets only one person or thing of the world be clicked, points at it, and ends when the player turns to it by any means.</summary>
public sealed class TutorialTapToInteract : TutorialWindow, IPointerClick
{
    private readonly List<NPCAgent> _tempAgents = [];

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
        var target = SceneLoader.FindAll<NPCAgent>().FirstOrDefault(agent => agent.SceneObject.Name == _sceneObjectNameToTap);
        _tutorialManager.ShowPressGestureOverTransform(target?.Transform, worldSpaceOffset: _pointAt);
    }

    protected override void OnDestroy()
    {
        _tutorialManager.OrNone()?.DestroyPressGestureTutorial();
        base.OnDestroy();
    }
}
