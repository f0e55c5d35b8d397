namespace Bramblemane.Game;

/// <summary>Lets only one person or thing of the world be clicked, and ends when the player turns to it.</summary>
public sealed class TutorialTapToInteract : TutorialWindow, IPointerClick
{
    private readonly List<NPCAgent> _tempAgents = [];

    [Authored]
    [Required]
    private string _sceneObjectNameToTap = "";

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
}
