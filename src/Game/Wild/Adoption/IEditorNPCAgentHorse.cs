namespace Bramblemane.Game;

/// <summary>For testers: wins the animal that is being befriended without the game of stop and go.</summary>
public interface IEditorNPCAgentHorse
{
    void EditorBefriendNow();
}
