/*
 * Loads two word lists from JSON content, sorts them, and joins one random word of each into a
 * name.
 */
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>The two lists that names of animals are made of: "Cloud" and "foot" make a Cloudfoot.</summary>
public sealed class HorseNames
{
    private HorseNames(NamesModel model) => (Horse1, Horse2) =
        ([.. model.horse1.Order(StringComparer.InvariantCulture)], [.. model.horse2.Order(StringComparer.InvariantCulture)]);

    public IReadOnlyList<string> Horse1 { get; }

    public IReadOnlyList<string> Horse2 { get; }

    public static HorseNames Get() => new(JsonSerializer.Deserialize<NamesModel>(
        Assets.ReadText("names/names-en") ?? throw new FileNotFoundException("Content has no names for animals."))!);

    public static string GetRandomHorseName()
    {
        // Nothing is kept between calls: each one reads, parses and sorts the content again.
        var names = Get();
        return names.Horse1.GetRandomElement() + names.Horse2.GetRandomElement();
    }

    /// <summary>
    /// The parameter names are the JSON keys, matched by exact case.
    /// </summary>
    private sealed record NamesModel(List<string> horse1, List<string> horse2);
}
