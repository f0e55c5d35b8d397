namespace Bramblemane.Game;

/// <summary>What characters act out.</summary>
public static class Animations
{
    public record struct ChangedEvent(SceneObject SceneObject, AnimationType Type, int Index);
}
