/*
 * Builds the scene objects of a template or scene from their written form, in passes. BuildObject
 * first creates the whole tree with its components, but only queues each component's node in
 * _unread and each rectangle in _unfinished. Build then fills the components, finishes the
 * rectangles and lets components check themselves, in that order, so each pass can rely on the one
 * before. While components are filled, the reader's FindLiving leads back to Find and FindAmong
 * here, which turn written paths into living objects.
 */
using System.Numerics;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>
/// How an object of a template or scene is written: <c>tag</c>, <c>layer</c>, <c>active</c>, <c>at</c>, <c>turn</c>,
/// <c>scale</c> and <c>children</c> describe the object; every field with a capital first letter is a component.
/// Rectangles of the canvas know further fields, see <see cref="RectangleForm"/>.
/// A component's reference to another object or component is its name or path, looked up below the object itself
/// first, then below each of its parents, and then among the other objects described together with it.
/// </summary>
internal sealed class ObjectForm(ContentReader reader)
{
    /// <summary>
    /// Filled by AddComponent and walked twice by Build. Neither list is ever emptied, so each
    /// ObjectForm serves a single Build.
    /// </summary>
    private readonly List<(Component Component, ContentNode Node)> _unread = [];
    private readonly List<(SceneObject Rectangle, ContentNode Node)> _unfinished = [];

    /// <summary>Builds all objects before it reads any component, so that they can refer to each other in any order.</summary>
    public List<SceneObject> Build(IEnumerable<KeyValuePair<string, ContentNode>> described, Scene workshop)
    {
        // ToList is needed: a lazy query would not have run before the loop below, which would
        // find _unread empty, and each later use of roots would build the objects anew.
        var roots = described.Select(pair => BuildObject(pair.Key, pair.Value, workshop, null)).ToList();
        foreach (var (component, node) in _unread)
        {
            // Set anew for each component because the search starts at its own object; only if
            // that finds nothing are the other roots tried.
            reader.FindLiving = (type, path) => Find(component.SceneObject, type, path) ?? FindAmong(roots, type, path);
            reader.Fill(component, node);
        }

        // Paths have a meaning only during this pass; with the search removed, the reader reports
        // any later one as not found.
        reader.FindLiving = null;
        var rectangles = new RectangleForm(reader);
        // Children come before their parents here, because BuildObject queues a rectangle only
        // after its children are built.
        foreach (var (rectangle, node) in _unfinished)
        {
            rectangles.Finish(rectangle, node);
        }

        // A pass of its own, so that a component's check sees the components it refers to already
        // filled.
        foreach (var (component, node) in _unread)
        {
            (component as IChecksContent)?.CheckContent((member, message) =>
            {
                // If the member was not written, the pair is empty and the problem points at the
                // component's node and the name that the check gave.
                var (field, value) = node.Fields.FirstOrDefault(pair => string.Equals(pair.Key, member, StringComparison.OrdinalIgnoreCase));
                reader.Problem(value ?? node, field ?? member, message);
            });
        }

        return roots;
    }

    /// <summary>
    /// Creates one object and, through "children", everything below it. A known template named by
    /// "uses" is merged in first, so the loop sees one combined map and needn't know which fields
    /// came from where.
    /// </summary>
    private SceneObject BuildObject(string name, ContentNode written, Scene workshop, Transform? parent)
    {
        var node = written["uses"] is { } used && Template(used) is { } template ? written.Without("uses").Over(template.Source) : written;
        var isRectangle = RectangleForm.Applies(node, parent);
        // The kind of transform is settled when the object is made, so this has to be decided from
        // the node and the parent before any field is read.
        var built = new SceneObject(name, workshop, isRectangle ? static owner => new RectTransform(owner) : null);
        // Comes before the fields, so that "at", "turn" and "scale" are set as local values below
        // this parent.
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
                    // Uses Find and not Number, so that an unknown name is reported with its file
                    // and line and not just logged.
                    built.Layer = Layers.Find(value.Text) ?? Unknown(value, "layer");
                    break;
                case "active":
                    built.SetActiveQuietly(reader.Read<bool>(value, field));
                    break;
                case "at":
                    built.Transform.LocalPosition = reader.Read<Vector3>(value, field);
                    break;
                case "turn":
                    // A single number is a turn about the vertical axis: 90 gives Yaw(90). A list
                    // gives the degrees for all three axes.
                    built.Transform.LocalRotation = value.Kind == ContentKind.Text
                        ? Turn.Yaw(reader.Read<float>(value, field))
                        : reader.Read<Quaternion>(value, field);
                    break;
                case "scale":
                    // One number scales all axes alike: 2 becomes (2, 2, 2).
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
                    // Fields that belong to the rectangle are passed over here and read by Finish
                    // in Build; anything else must be a component.
                    if (!isRectangle || !RectangleForm.Takes(field))
                    {
                        AddComponent(built, field, value);
                    }

                    break;
            }
        }

        if (isRectangle)
        {
            _unfinished.Add((built, node));
        }

        return built;
    }

    private void AddComponent(SceneObject owner, string className, ContentNode node)
    {
        // "Trigger#2" names a second component of the same class.
        var type = ContentTypes.Find(className.Split('#')[0], typeof(Component));
        // Null also when several classes share the name; ExplainMiss then lists them.
        if (type is null)
        {
            reader.Problem(node, className, ContentTypes.ExplainMiss(className, typeof(Component), "is neither a component nor a field of an object"));
            return;
        }

        var component = owner.Add((Component)Activator.CreateInstance(type, nonPublic: true)!);
        if (node.IsNothing)
        {
            return;
        }

        // Wraps the text into a map with the one meant field, since Fill expects a map. Without a
        // short form the text stays as it is, which only a class with its own ReadContent accepts.
        if (node.Kind == ContentKind.Text && type.GetCustomAttribute<ShortFormAttribute>() is { } form)
        {
            node = ContentNode.OfMap(node.File, node.Line).Set(form.Member, node);
        }

        _unread.Add((component, node));
    }

    /// <summary>
    /// Climbs from the owner to the root, so the nearest match wins. At each step the path may mean
    /// the start itself, by "." or its name, or something below it. A match without the wanted type
    /// doesn't end the search: "." for a component that the owner lacks goes on to its parent.
    /// </summary>
    private static object? Find(SceneObject owner, Type type, string path)
    {
        for (var start = owner.Transform; start is not null; start = start.Parent)
        {
            var found = path == "." || path == start.SceneObject.Name ? start : start.Find(path);
            if (Pick(found, type) is { } match)
            {
                return match;
            }
        }

        return null;
    }

    /// <summary>
    /// Only the first part names a root: "house/hall/lamp" looks for "hall/lamp" below "house". Of
    /// several roots with that name, the first that has the wanted type is taken.
    /// </summary>
    private static object? FindAmong(List<SceneObject> roots, Type type, string path)
    {
        var names = path.Split('/', 2);
        return roots.Where(root => root.Name == names[0])
            .Select(root => Pick(names.Length == 1 ? root.Transform : root.Transform.Find(names[1]), type))
            .FirstOrDefault(match => match is not null);
    }

    /// <summary>
    /// One path can mean the object, its transform or a component on it; the type of the field
    /// decides. Of several fitting components the first is taken.
    /// </summary>
    private static object? Pick(Transform? found, Type type) =>
        found is null ? null
        : type == typeof(SceneObject) ? found.SceneObject
        : type.IsInstanceOfType(found) ? found
        : found.SceneObject.Components.FirstOrDefault(type.IsInstanceOfType);

    private Template? Template(ContentNode used)
    {
        var template = reader.Index.Find(used.Text, typeof(Template)).FirstOrDefault() as Template;
        if (template is null)
        {
            reader.Problem(used, "uses", $"there is no template named \"{used.Text}\"");
        }

        return template;
    }

    /// <summary>
    /// Returns a number only so that it can stand after "??"; 0 is the default layer, and the
    /// object is still built.
    /// </summary>
    private int Unknown(ContentNode value, string field)
    {
        reader.Problem(value, field, $"there is no {field} named \"{value.Text}\"");
        return 0;
    }
}
