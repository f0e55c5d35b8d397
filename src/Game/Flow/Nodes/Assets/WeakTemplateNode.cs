namespace Bramblemane.Game;

/// <summary>A template, for nodes that make an object of it.</summary>
public sealed class WeakTemplateNode : FlowBaseNode
{
    public WeakTemplate? Template;

    [Output]
    public Template? SceneObject => Template?.Template;
}
