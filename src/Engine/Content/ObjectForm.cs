using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// How an object of a template or scene is written: <c>tag</c>, <c>layer</c>, <c>active</c>, <c>at</c>, <c>turn</c>,
/// <c>scale</c> and <c>children</c> describe the object; every field with a capital first letter is a component.
/// A component's reference to another object or component is its name or path, looked up below the object itself
/// first and then below each of its parents.
/// </summary>
internal sealed class ObjectForm(ContentReader reader)
{
    private readonly List<(SceneObject Owner, object Target, ContentMember Member, ContentNode Node)> _references = [];

    public SceneObject Build(string name, ContentNode node, Scene workshop)
    {
        var root = BuildObject(name, node, workshop, null);
        foreach (var (owner, target, member, place) in _references)
        {
            if (Find(owner, member.Type, place.Text) is { } found)
            {
                member.Set(target, found);
            }
            else
            {
                reader.Problem(place, member.Name, $"there is no {member.Type.Name} at \"{place.Text}\"");
            }
        }

        return root;
    }

    private SceneObject BuildObject(string name, ContentNode written, Scene workshop, Transform? parent)
    {
        var node = written["uses"] is { } used && Template(used) is { } template ? written.Without("uses").Over(template.Source) : written;
        var built = new SceneObject(name, workshop);
        built.Transform.SetParent(parent, keepWorld: false);
        foreach (var (field, value) in node.Fields)
        {
            switch (field)
            {
                case "is" or "extends":
                    break;
                case "name":
                    built.Name = value.Text;
                    break;
                case "tag":
                    built.Tag = value.Text;
                    break;
                case "layer":
                    built.Layer = Layers.Find(value.Text) ?? Unknown(value, "layer");
                    break;
                case "active":
                    built.SetActiveQuietly(reader.Read<bool>(value, field));
                    break;
                case "at":
                    built.Transform.LocalPosition = reader.Read<Vector3>(value, field);
                    break;
                case "turn":
                    built.Transform.LocalRotation = value.Kind == ContentKind.Text
                        ? Turn.Yaw(reader.Read<float>(value, field))
                        : reader.Read<Quaternion>(value, field);
                    break;
                case "scale":
                    built.Transform.LocalScale = value.Kind == ContentKind.Text
                        ? new Vector3(reader.Read<float>(value, field))
                        : reader.Read<Vector3>(value, field);
                    break;
                case "children":
                    foreach (var (childName, child) in value.Fields)
                    {
                        BuildObject(childName, child, workshop, built.Transform);
                    }

                    break;
                default:
                    AddComponent(built, field, value);
                    break;
            }
        }

        return built;
    }

    private void AddComponent(SceneObject owner, string className, ContentNode node)
    {
        // "Trigger#2" names a second component of the same class.
        var type = ContentTypes.Find(className.Split('#')[0], typeof(Component));
        if (type is null)
        {
            reader.Problem(node, className, "is neither a component nor a field of an object");
            return;
        }

        var component = owner.Add((Component)Activator.CreateInstance(type, nonPublic: true)!);
        if (!node.IsNothing)
        {
            reader.Fill(component, node, field => TakeReference(owner, component, field, node[field]!));
        }
    }

    private bool TakeReference(SceneObject owner, object target, string field, ContentNode value)
    {
        if (value.Kind != ContentKind.Text || value.IsNothing
            || ContentMember.Find(target.GetType(), field) is not { } member || !IsSceneReference(member.Type))
        {
            return false;
        }

        _references.Add((owner, target, member, value));
        return true;
    }

    private static bool IsSceneReference(Type type) =>
        typeof(Living).IsAssignableFrom(type) || typeof(Transform).IsAssignableFrom(type);

    private static object? Find(SceneObject owner, Type type, string path)
    {
        for (var start = owner.Transform; start is not null; start = start.Parent)
        {
            var found = path == "." || path == start.SceneObject.Name ? start : start.Find(path);
            if (found is null)
            {
                continue;
            }

            if (type == typeof(SceneObject))
            {
                return found.SceneObject;
            }

            if (type.IsInstanceOfType(found))
            {
                return found;
            }

            if (found.SceneObject.Components.FirstOrDefault(type.IsInstanceOfType) is { } component)
            {
                return component;
            }
        }

        return null;
    }

    private Template? Template(ContentNode used)
    {
        var template = reader.Index.Find(used.Text, typeof(Template)).FirstOrDefault() as Template;
        if (template is null)
        {
            reader.Problem(used, "uses", $"there is no template named \"{used.Text}\"");
        }

        return template;
    }

    private int Unknown(ContentNode value, string field)
    {
        reader.Problem(value, field, $"there is no {field} named \"{value.Text}\"");
        return 0;
    }
}
