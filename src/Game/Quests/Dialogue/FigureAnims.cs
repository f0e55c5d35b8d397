namespace Bramblemane.Game;

/// <summary>Plays actions on a figure that is only shown in a window, and so has no mover.</summary>
public sealed class FigureAnims : ActionAnims
{
    protected override Animator? Animator => SceneObject.GetInChildren<Animator>();
}
