using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Engine;

public enum ContentKind
{
    Text,
    List,
    Map,
}

/// <summary>A piece of a content file as it was written, and where it stands.</summary>
public sealed class ContentNode
{
    /// <summary>Most nodes are texts; lists of their own would be half of all the memory that content takes.</summary>
    private static readonly List<KeyValuePair<string, ContentNode>> NoFields = [];
    private static readonly List<ContentNode> NoItems = [];

    private readonly List<KeyValuePair<string, ContentNode>> _fields;
    private readonly List<ContentNode> _items;

    private ContentNode(ContentKind kind, string text, string file, int line)
    {
        _fields = kind == ContentKind.Map ? [] : NoFields;
        _items = kind == ContentKind.List ? [] : NoItems;
        Kind = kind;
        Text = text;
        File = file;
        Line = line;
    }

    public ContentKind Kind { get; }

    /// <summary>The text of a plain value; empty for lists and maps.</summary>
    public string Text { get; }

    public string File { get; }

    public int Line { get; }

    public IReadOnlyList<ContentNode> Items => _items;

    /// <summary>In the order they were written.</summary>
    public IReadOnlyList<KeyValuePair<string, ContentNode>> Fields => _fields;

    public bool IsNothing => Kind == ContentKind.Text && Text is "" or "none" or "null" or "~";

    public ContentNode? this[string field] => TryGet(field, out var value) ? value : null;

    public static ContentNode OfText(string text, string file = "", int line = 0) => new(ContentKind.Text, text, file, line);

    public static ContentNode OfList(string file = "", int line = 0) => new(ContentKind.List, "", file, line);

    public static ContentNode OfMap(string file = "", int line = 0) => new(ContentKind.Map, "", file, line);

    public ContentNode Add(ContentNode item)
    {
        Require(ContentKind.List);
        _items.Add(item);
        return this;
    }

    public ContentNode Set(string field, ContentNode value)
    {
        Require(ContentKind.Map);
        var index = _fields.FindIndex(pair => pair.Key == field);
        if (index >= 0)
        {
            _fields[index] = new(field, value);
        }
        else
        {
            _fields.Add(new(field, value));
        }

        return this;
    }

    public bool TryGet(string field, [NotNullWhen(true)] out ContentNode? value)
    {
        foreach (var pair in _fields)
        {
            if (pair.Key == field)
            {
                value = pair.Value;
                return true;
            }
        }

        value = null;
        return false;
    }

    /// <summary>
    /// What an entry amounts to that extends <paramref name="basis"/>: maps join field by field,
    /// everything else it says replaces what the basis said.
    /// </summary>
    public ContentNode Over(ContentNode basis)
    {
        if (Kind != ContentKind.Map || basis.Kind != ContentKind.Map)
        {
            return this;
        }

        var joined = OfMap(File, Line);
        foreach (var (field, value) in basis._fields)
        {
            joined._fields.Add(new(field, value));
        }

        foreach (var (field, value) in _fields)
        {
            joined.Set(field, joined.TryGet(field, out var inherited) ? value.Over(inherited) : value);
        }

        return joined;
    }

    /// <summary>Whether <paramref name="text"/> stands anywhere in it as a value.</summary>
    public bool Mentions(string text) =>
        Text == text || _items.Exists(item => item.Mentions(text)) || _fields.Exists(field => field.Value.Mentions(text));

    public ContentNode Without(string field)
    {
        var rest = OfMap(File, Line);
        rest._fields.AddRange(_fields.Where(pair => pair.Key != field));
        return rest;
    }

    public override string ToString() => $"{File}:{Line}";

    private void Require(ContentKind kind)
    {
        if (Kind != kind)
        {
            throw new InvalidOperationException($"What stands at {this} is no {kind}.");
        }
    }
}
