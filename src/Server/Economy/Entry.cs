using System.Globalization;
using Bramblemane.Engine;

namespace Bramblemane.Server;

/// <summary>A piece of content read by field names, whose first letters may be written large or small.</summary>
internal readonly record struct Entry(string Name, ContentNode? Node)
{
    /// <summary>Where a field that is missing should have stood.</summary>
    private ContentNode? Parent { get; init; }

    public string Class => this["is"].Text;

    public string Text => Node?.Text ?? "";

    public bool IsThere => Node is not null;

    public IEnumerable<Entry> Items => Node?.Items.Select(item => new Entry("", item)) ?? [];

    public IEnumerable<Entry> Fields => Node?.Fields.Select(pair => new Entry(pair.Key, pair.Value)) ?? [];

    /// <summary>Throws when none is written: a missing price must not read as nothing to pay. See <see cref="NumberOr"/>.</summary>
    public int Number => int.TryParse(Text, CultureInfo.InvariantCulture, out var number) ? number : throw Unreadable("number");

    public DateTime Date => DateTime.TryParse(Text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var date)
        ? date
        : throw Unreadable("date");

    /// <summary>Saved ids are written in many ways and kept in one.</summary>
    public string Guid => System.Guid.TryParse(this["guid"].Text, out var guid) ? guid.ToString() : "";

    public Entry this[string field] => new(field, Node?.Fields
        .FirstOrDefault(pair => string.Equals(pair.Key, field, StringComparison.OrdinalIgnoreCase)).Value) { Parent = Node ?? Parent };

    public int NumberOr(int otherwise) => IsThere ? Number : otherwise;

    /// <summary>Positive amounts by currency code, or null when there is none.</summary>
    public Dictionary<string, uint>? Amounts()
    {
        var amounts = Fields.Where(field => field.Number > 0).ToDictionary(field => field.Name, field => (uint)field.Number);
        return amounts.Count == 0 ? null : amounts;
    }

    private InvalidDataException Unreadable(string what) => new($"{Node ?? Parent}: {Name}: a {what} is needed here");
}
