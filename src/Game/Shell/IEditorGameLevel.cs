namespace Bramblemane.Game;

/// <summary>Lets a tester who has just granted an animal see it at once.</summary>
public interface IEditorGameLevel
{
    /// <summary>The horse that was the active one stays where it is.</summary>
    void EditorSpawnHorse();

    /// <summary>It takes the place of the companion that is there.</summary>
    void EditorSpawnCompanion();
}
