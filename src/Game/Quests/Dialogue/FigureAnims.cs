namespace Bramblemane.Game;

/// <summary>Lets a bare figure act that stands in a window and has no driver of its own.</summary>
public sealed class FigureAnims : ActionAnims
{
    protected override Animator? Animator => SceneObject.GetInChildren<Animator>();
}
