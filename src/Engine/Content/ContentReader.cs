/*
 * Converts the node tree of a content entry into typed objects through reflection. Fill walks the
 * written fields, finds the ContentMember for each and lets TryRead choose a reader by the
 * member's type and the node's kind; lists, dictionaries and nested objects lead back into TryRead
 * or Fill. A failed read adds to the shared problem collection and returns false, so the member
 * keeps its default and the walk goes on. Callers name the entry with Enter first, since problems
 * and inline assets carry that name, and FindLiving must be set while references to objects or
 * components are read.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>Turns nodes into objects by field name, and notes every mistake instead of stopping at the first.</summary>
public sealed class ContentReader(AssetIndex index, ICollection<ContentProblem> problems)
{
    /// <summary>
    /// Goes into each problem and into the names of inline assets, so it must be changed through
    /// Enter before the next entry is read.
    /// </summary>
    private string _entry = "";

    public AssetIndex Index => index;

    /// <summary>The field whose value an <see cref="IReadsContent"/> has just been handed, for its own problems.</summary>
    public string Field { get; private set; } = "";

    /// <summary>Finds the object or component that a written path means; only there while a template or scene is read.</summary>
    internal Func<Type, string, object?>? FindLiving { get; set; }

    /// <summary>Names the entry that the next problems belong to.</summary>
    public void Enter(string entry) => _entry = entry;

    public void Problem(ContentNode place, string field, string message) =>
        problems.Add(new ContentProblem(place.File, place.Line, _entry, field, message));

    /// <summary>Writes the fields of <paramref name="map"/> into <paramref name="target"/>; what they don't name keeps its default.</summary>
    public void Fill(object target, ContentNode map, Func<string, bool>? isHandledElsewhere = null)
    {
        // A class that reads itself gets the node whatever its kind, even plain text, and the
        // filter is not passed on. If its ReadContent wants the usual treatment it must call
        // FillFields; calling Fill on itself would come straight back here without end.
        if (target is IReadsContent custom)
        {
            custom.ReadContent(map, this);
            return;
        }

        FillFields(target, map, isHandledElsewhere);
    }

    /// <summary>The plain field-by-field form, for classes that add to it in <see cref="IReadsContent"/>.</summary>
    public void FillFields(object target, ContentNode map, Func<string, bool>? isHandledElsewhere = null)
    {
        var type = target.GetType();
        if (map.Kind != ContentKind.Map)
        {
            Problem(map, "", $"must list the fields of {type.Name}");
            return;
        }

        foreach (var (field, value) in map.Fields)
        {
            // These two words steer how an entry is built and are no members, so looking them up
            // would report them as unknown.
            if (field is "is" or "extends" || isHandledElsewhere?.Invoke(field) == true)
            {
                continue;
            }

            if (ContentMember.Find(type, field) is not { } member)
            {
                Problem(value, field, $"{type.Name} has no such field");
                continue;
            }

            // A member that keeps an id is written with an entry's name, so the name is exchanged
            // for the id before the normal read. When the read fails, Set is skipped and the
            // default survives.
            if (TryRead(member.Type, member.IdOf is null ? value : ToId(member.IdOf, value, field), field, out var read))
            {
                member.Set(target, read);
            }
        }

        // Runs after the fields are written and looks at the object, not the node, so a default
        // set by the class satisfies the mark. Only null, an empty text and an empty collection
        // count as unset: a required int left at 0 passes.
        foreach (var member in ContentMember.Of(type))
        {
            if (member.IsRequired && member.Get(target) is null or "" or ICollection { Count: 0 })
            {
                Problem(map, member.Name, "is required");
            }
        }
    }

    public T? Read<T>(ContentNode node, string field) => TryRead(typeof(T), node, field, out var value) ? (T?)value : default;

    /// <summary>
    /// Chooses the reader by elimination, so the order matters. Nullable types are unwrapped first,
    /// and assets and living objects come before the test for text because their names are texts.
    /// True with a null value means that nothing was written, which is a valid result; false means
    /// that the caller must not store the value.
    /// </summary>
    public bool TryRead(Type type, ContentNode node, string field, out object? value)
    {
        value = null;
        if (Nullable.GetUnderlyingType(type) is { } underlying)
        {
            return node.IsNothing || TryRead(underlying, node, field, out value);
        }

        if (typeof(DataAsset).IsAssignableFrom(type))
        {
            return TryReadAsset(type, node, field, out value);
        }

        if (typeof(Living).IsAssignableFrom(type) || typeof(Transform).IsAssignableFrom(type))
        {
            return TryReadLiving(type, node, field, out value);
        }

        if (node.Kind == ContentKind.Text && type != typeof(ContentNode))
        {
            return TryReadText(type, node, field, out value);
        }

        // A member of this type keeps its node unread, whatever its kind; the test above lets text
        // through to here for the same reason.
        if (type == typeof(ContentNode))
        {
            value = node;
            return true;
        }

        // Must come before the test for lists, because a vector is written as a list but is no
        // collection that TryReadList could make.
        if (TryReadVector(type, node, out value))
        {
            return true;
        }

        if (node.Kind == ContentKind.List)
        {
            return TryReadList(type, node, field, out value);
        }

        if (DictionaryTypes(type) is { } pair)
        {
            return TryReadDictionary(type, pair, node, field, out value);
        }

        return TryReadObject(type, node, field, out value);
    }

    /// <summary>What is saved for the entry that <paramref name="node"/> names.</summary>
    private ContentNode ToId(Type type, ContentNode node, string field)
    {
        // Each name in a list is exchanged by itself, and the new list keeps the file and line for
        // later problems.
        if (node.Kind == ContentKind.List)
        {
            return node.Items.Aggregate(ContentNode.OfList(node.File, node.Line), (ids, item) => ids.Add(ToId(type, item, field)));
        }

        // The id is taken from the asset's source nodes, by the written field whose member is
        // marked as identity, and so stays the text the author wrote. If the name matches no
        // entry, TryReadAsset has already noted the problem.
        var id = TryReadAsset(type, node, field, out var asset) && asset is DataAsset named
            ? named.Source.Fields.FirstOrDefault(written => ContentMember.Find(named.GetType(), written.Key)?.IsIdentity == true).Value
            : null;
        return ContentNode.OfText(id?.Text ?? "", node.File, node.Line);
    }

    /// <summary>
    /// GetInterfaces does not include the type itself, so it is appended; otherwise a member
    /// declared as IDictionary&lt;,&gt; would not be recognised.
    /// </summary>
    private static (Type Key, Type Value)? DictionaryTypes(Type type)
    {
        var contract = type.GetInterfaces().Append(type)
            .FirstOrDefault(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == typeof(IDictionary<,>));
        return contract is null ? null : (contract.GetGenericArguments()[0], contract.GetGenericArguments()[1]);
    }

    /// <summary>
    /// Notes no problem when it returns false. TryRead then passes the list on to TryReadList,
    /// which reports that it cannot be read as this type.
    /// </summary>
    private static bool TryReadVector(Type type, ContentNode node, out object? value)
    {
        value = null;
        if (node.Kind != ContentKind.List || (type != typeof(Vector2) && type != typeof(Vector3) && type != typeof(Vector4) && type != typeof(Quaternion)))
        {
            return false;
        }

        Span<float> numbers = stackalloc float[4];
        // Numbers that are not written stay 0: [1, 2] read as a Vector3 gives (1, 2, 0).
        numbers.Clear();
        if (node.Items.Count > 4)
        {
            return false;
        }

        for (var index = 0; index < node.Items.Count; index++)
        {
            if (!float.TryParse(node.Items[index].Text, CultureInfo.InvariantCulture, out numbers[index]))
            {
                return false;
            }
        }

        // A rotation is written as three angles in degrees, not as the four parts of a quaternion.
        value = type == typeof(Vector2) ? new Vector2(numbers[0], numbers[1])
            : type == typeof(Vector3) ? new Vector3(numbers[0], numbers[1], numbers[2])
            : type == typeof(Vector4) ? new Vector4(numbers[0], numbers[1], numbers[2], numbers[3])
            : Turn.FromDegrees(new Vector3(numbers[0], numbers[1], numbers[2]));
        return true;
    }

    /// <summary>
    /// Accepts nothing (null), a map (a new asset written in place) or a name. A name must match
    /// exactly one asset of the type; with several matches the message lists them all, so that the
    /// author can choose.
    /// </summary>
    private bool TryReadAsset(Type type, ContentNode node, string field, out object? value)
    {
        value = null;
        if (node.IsNothing)
        {
            return true;
        }

        if (node.Kind == ContentKind.Map)
        {
            // An entry needed in one place only may be written right there.
            if (!TryReadObject(type, node, field, out value))
            {
                return false;
            }

            // An inline asset has no entry name, so it gets one from its place: field "Loot[2]" in
            // entry "chest" gives "chest.Loot[2]". Source has to be set as well, because ToId and
            // ContentCheck look fields and lines up there.
            var inline = (DataAsset)value!;
            inline.Name = $"{_entry}.{field}";
            inline.Source = node;
            index.AddInline(inline);
            return true;
        }

        var matches = index.Find(node.Text, type);
        if (matches.Count == 1)
        {
            value = matches[0];
            return true;
        }

        Problem(node, field, matches.Count == 0
            ? $"there is no {type.Name} named \"{node.Text}\""
            : $"\"{node.Text}\" could be {string.Join(" or ", matches)}");
        return false;
    }

    /// <summary>
    /// Without FindLiving each written path ends as a problem, because there are no objects to
    /// search; only an empty reference succeeds then.
    /// </summary>
    private bool TryReadLiving(Type type, ContentNode node, string field, out object? value)
    {
        value = node.IsNothing ? null : FindLiving?.Invoke(type, node.Text);
        if (value is null && !node.IsNothing)
        {
            Problem(node, field, $"there is no {type.Name} at \"{node.Text}\"");
            return false;
        }

        return true;
    }

    private bool TryReadText(Type type, ContentNode node, string field, out object? value)
    {
        value = null;
        var text = node.Text;
        if (type == typeof(string) || type == typeof(object))
        {
            value = text;
            return true;
        }

        // For a reference type nothing means null. Value types go on, so nothing written for a
        // number is reported as unreadable.
        if (!type.IsValueType && node.IsNothing)
        {
            return true;
        }

        // Spaces and case are ignored, so "top left" matches a member TopLeft. The message names
        // at most twelve members to stay readable.
        if (type.IsEnum)
        {
            if (Enum.TryParse(type, text.Replace(" ", "", StringComparison.Ordinal), ignoreCase: true, out value))
            {
                return true;
            }

            Problem(node, field, $"\"{text}\" is none of {string.Join(", ", Enum.GetNames(type).Take(12))}");
            return false;
        }

        // Only adds two words for bool; "true" and "false" are handled by the conversion below.
        if (type == typeof(bool) && text is ("yes" or "no"))
        {
            value = text == "yes";
            return true;
        }

        // The invariant culture keeps "1.5" the same number on every machine. Bad format and
        // overflow, such as 300 for a byte, become problems instead of ending the load.
        if (typeof(IConvertible).IsAssignableFrom(type) && type.IsPrimitive)
        {
            try
            {
                value = Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
                return true;
            }
            catch (Exception exception) when (exception is FormatException or OverflowException)
            {
                Problem(node, field, $"\"{text}\" is no {type.Name}");
                return false;
            }
        }

        // Value types of our own (colours, GUIDs, times) say themselves how they are written.
        if (TextForm.TryParse(type, text, out value))
        {
            // An unknown id is noted, yet the reference is still returned and stored, since its
            // text was well formed.
            if (value is ObjectReference { IsAssigned: true } reference && !index.ObjectIds.Contains(reference.Id))
            {
                Problem(node, field, $"no object of any scene has the id {reference.Id}");
            }

            return true;
        }

        // Such a class can understand plain text itself: TryReadObject creates it, and Fill hands
        // the text node to its ReadContent.
        if (typeof(IReadsContent).IsAssignableFrom(type))
        {
            return TryReadObject(type, node, field, out value);
        }

        Problem(node, field, type.GetCustomAttribute<WhenUnreadableAttribute>() is { } told
            ? string.Format(CultureInfo.InvariantCulture, told.Message, text)
            : $"\"{text}\" cannot be read as {type.Name}");
        return false;
    }

    /// <summary>
    /// Items that fail are left out and the rest move up: if the second of three fails, the result
    /// has two. Problems still use the written position, as in "Loot[1]".
    /// </summary>
    private bool TryReadList(Type type, ContentNode node, string field, out object? value)
    {
        value = null;
        var itemType = type.IsArray
            ? type.GetElementType()!
            : type.IsGenericType ? type.GetGenericArguments()[0] : null;
        if (itemType is null)
        {
            Problem(node, field, $"a list cannot be read as {type.Name}");
            return false;
        }

        var items = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(itemType))!;
        for (var position = 0; position < node.Items.Count; position++)
        {
            if (TryRead(itemType, node.Items[position], $"{field}[{position}]", out var item))
            {
                items.Add(item);
            }
        }

        if (type.IsArray)
        {
            var array = Array.CreateInstance(itemType, items.Count);
            items.CopyTo(array, 0);
            value = array;
            return true;
        }

        // A List fits List<T> itself and interfaces such as IReadOnlyList<T>. Any other type,
        // HashSet<T> for example, is created with the list as its constructor argument and must
        // have a constructor that takes it.
        value = type.IsInstanceOfType(items) ? items : Activator.CreateInstance(type, items);
        return true;
    }

    /// <summary>
    /// Keys are wrapped as text nodes and go through TryRead as well, so an enum or the name of an
    /// asset can be a key. A pair is added only if both halves could be read.
    /// </summary>
    private bool TryReadDictionary(Type type, (Type Key, Type Value) pair, ContentNode node, string field, out object? value)
    {
        var concrete = type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(pair.Key, pair.Value) : type;
        value = Activator.CreateInstance(concrete)!;
        var add = typeof(IDictionary<,>).MakeGenericType(pair.Key, pair.Value).GetMethod("Add")!;
        foreach (var (key, item) in node.Fields)
        {
            if (TryRead(pair.Key, ContentNode.OfText(key, item.File, item.Line), field, out var readKey)
                && TryRead(pair.Value, item, $"{field}.{key}", out var readValue))
            {
                add.Invoke(value, [readKey, readValue]);
            }
        }

        return true;
    }

    /// <summary>
    /// Creates the class named by "is", or the declared type when none is named, which must then be
    /// concrete. Mistakes inside the object are noted by Fill but don't make this return false, so
    /// a partly filled object is still used.
    /// </summary>
    private bool TryReadObject(Type type, ContentNode node, string field, out object? value)
    {
        value = null;
        var concrete = type;
        if (node["is"] is { } named)
        {
            if (ContentTypes.Find(named.Text, type) is not { } found)
            {
                Problem(named, field, ContentTypes.ExplainMiss(named.Text, type, $"there is no kind of {type.Name} called \"{named.Text}\""));
                return false;
            }

            concrete = found;
        }

        if (concrete.IsAbstract || concrete.IsInterface)
        {
            Problem(node, field, $"say which kind of {type.Name} this is, with \"is\"");
            return false;
        }

        value = Activator.CreateInstance(concrete, nonPublic: true)!;
        // Set just before Fill so that ReadContent can use it for its problems. Reading a nested
        // object overwrites it and nothing puts it back, so a class that needs it later must keep
        // a copy.
        Field = field;
        Fill(value, node);
        return true;
    }
}
