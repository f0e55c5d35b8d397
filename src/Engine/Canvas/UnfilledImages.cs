using System.Collections;

namespace Bramblemane.Engine;

/// <summary>Finds images of a finished screen that would be white rectangles: they have neither a sprite nor a colour, and no component names them to fill them.</summary>
internal static class UnfilledImages
{
    public static IEnumerable<Image> Find(SceneObject screen)
    {
        var components = screen.Descend(inactiveToo: true).SelectMany(sceneObject => sceneObject.Components).ToList();
        var named = components.SelectMany(NamedBy).ToHashSet();
        return components.OfType<Image>().Where(image =>
            image.IsUnfilled && image.SceneObject.ActiveSelf && !named.Contains(image.Transform) && !named.Contains(image.Transform.Parent));
    }

    private static IEnumerable<Transform?> NamedBy(Component component) => ContentMember.Of(component.GetType())
        .SelectMany(member => ObjectsIn(member.Get(component)))
        .Concat(ComponentClass.Of(component).Siblings.Select(sibling => sibling.FindOn(component)?.Transform));

    private static IEnumerable<Transform?> ObjectsIn(object? value) => value switch
    {
        SceneObject named => [named.Transform],
        Component named => [named.Transform],
        Transform named => [named],
        string => [],
        IEnumerable several => several.Cast<object?>().SelectMany(ObjectsIn),
        _ => [],
    };
}
