/*
 * Reads typed values by name out of one JSON object and refuses, with an InvalidRequest error that
 * names the argument, what is absent, null, of another kind or out of bounds. Readers such as Text
 * and Number go through Get, which checks presence and kind before they apply their own limit,
 * while Has and Flag answer false instead of refusing. List wraps its elements in this same class,
 * so nested objects are read by the same rules.
 */
using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>What a request says. Everything is checked as it is read: nothing unexpected gets past here.</summary>
internal class Arguments(JsonElement values)
{
    public const int MostTextLength = 256;

    /// <summary>
    /// The kind is tested first because TryGetProperty throws on anything but an object; a JSON
    /// null counts as absent.
    /// </summary>
    public bool Has(string name) =>
        values.ValueKind == JsonValueKind.Object && values.TryGetProperty(name, out var value) && value.ValueKind != JsonValueKind.Null;

    public string Text(string name, int most = MostTextLength)
    {
        var text = Get(name, JsonValueKind.String).GetString()!;
        return text.Length <= most ? text : throw Wrong(name);
    }

    public string TextOr(string name, string otherwise) => Has(name) ? Text(name) : otherwise;

    /// <summary>
    /// Both bounds are inclusive; a fraction such as 2.5 or a value beyond 32 bits fails
    /// TryGetInt32 and is refused.
    /// </summary>
    public int Number(string name, int least = int.MinValue, int most = int.MaxValue) =>
        Get(name, JsonValueKind.Number).TryGetInt32(out var number) && number >= least && number <= most ? number : throw Wrong(name);

    public long LongNumber(string name) => Get(name, JsonValueKind.Number).TryGetInt64(out var number) ? number : throw Wrong(name);

    public bool Flag(string name) => Has(name) && values.GetProperty(name).ValueKind == JsonValueKind.True;

    public IEnumerable<Arguments> List(string name, int most)
    {
        var list = Get(name, JsonValueKind.Array);
        // The length is checked at the call, but elements are wrapped only while the caller
        // enumerates.
        return list.GetArrayLength() <= most ? list.EnumerateArray().Select(item => new Arguments(item)) : throw Wrong(name);
    }

    /// <summary>A map from text to text, as player data and event tags are sent.</summary>
    public Dictionary<string, string> Texts(string name, int mostEntries, int mostLength)
    {
        var texts = new Dictionary<string, string>();
        foreach (var entry in Get(name, JsonValueKind.Object).EnumerateObject())
        {
            // The count is tested before adding, so with mostEntries at 2 a third entry is
            // refused, even one that repeats a key.
            if (entry.Value.ValueKind != JsonValueKind.String || entry.Name.Length > MostTextLength
                || entry.Value.GetString() is not { } text || text.Length > mostLength || texts.Count == mostEntries)
            {
                throw Wrong(name);
            }

            texts[entry.Name] = text;
        }

        return texts;
    }

    /// <summary>The keys asked for, or null for all.</summary>
    public HashSet<string>? Keys()
    {
        if (!Has("Keys"))
        {
            return null;
        }

        var keys = Get("Keys", JsonValueKind.Array);
        return keys.EnumerateArray().All(key => key.ValueKind == JsonValueKind.String)
            ? [.. keys.EnumerateArray().Select(key => key.GetString()!)]
            : throw Wrong("Keys");
    }

    private static ServiceException Wrong(string name) => new(ServiceErrorCode.InvalidRequest, $"\"{name}\" is missing or wrong.");

    private JsonElement Get(string name, JsonValueKind kind) =>
        Has(name) && values.GetProperty(name) is var value && value.ValueKind == kind ? value : throw Wrong(name);
}
