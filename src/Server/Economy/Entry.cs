using System.Globalization;
using Bramblemane.Engine;

namespace Bramblemane.Server;

/// <summary>A piece of content read by field names, whose first letters may be written large or small.</summary>
internal readonly record struct Entry(string Name, ContentNode? Node)
{
    /// <summary>Where a field that is missing should have stood.</summary>
    private ContentNode? Parent { get; init; }

    /// <summary>Gathers the fields that are read, each with the <see cref="Way"/> to it, when somebody wants to know them.</summary>
    public HashSet<string>? Read { get; init; }

    /// <summary>From the class of the whole entry down to here.</summary>
    public string? Way { get; init; }

    public string Class => Find("is")?.Text ?? "";

    public string Text => Node?.Text ?? "";

    public bool IsThere => Node is not null;

    public IEnumerable<Entry> Items => Inner(Node?.Items.Select(item => new Entry("", item)));

    public IEnumerable<Entry> Fields => Inner(Node?.Fields.Select(pair => new Entry(pair.Key, pair.Value)));

    /// <summary>Throws when none is written: a missing price must not read as nothing to pay. See <see cref="NumberOr"/>.</summary>
    public int Number => int.TryParse(Text, CultureInfo.InvariantCulture, out var number) ? number : throw Unreadable("number");

    public DateTime Date => DateTime.TryParse(Text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var date)
        ? date
        : throw Unreadable("date");

    /// <summary>Saved ids are written in many ways and kept in one.</summary>
    public string Guid => System.Guid.TryParse(this["guid"].Text, out var guid) ? guid.ToString() : "";

    public Entry this[string field]
    {
        get
        {
            var way = Read is null ? "" : $"{Way}.{field}";
            Read?.Add(way);
            return new(field, Find(field)) { Parent = Node ?? Parent, Read = Read, Way = way };
        }
    }

    public int NumberOr(int otherwise) => IsThere ? Number : otherwise;

    /// <summary>Positive amounts by currency code, or null when there is none.</summary>
    public Dictionary<string, uint>? Amounts()
    {
        var amounts = Fields.Where(field => field.Number > 0).ToDictionary(field => field.Name, field => (uint)field.Number);
        return amounts.Count == 0 ? null : amounts;
    }

    private ContentNode? Find(string field) =>
        Node?.Fields.FirstOrDefault(pair => string.Equals(pair.Key, field, StringComparison.OrdinalIgnoreCase)).Value;

    private IEnumerable<Entry> Inner(IEnumerable<Entry>? entries)
    {
        var (read, way) = (Read, Way);
        return entries?.Select(entry => entry with { Read = read, Way = way }) ?? [];
    }

    private InvalidDataException Unreadable(string what) => new($"{Node ?? Parent}: {Name}: a {what} is needed here");
}
