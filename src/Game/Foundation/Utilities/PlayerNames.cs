using System.Globalization;
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>
/// The lists that player names are made of. Saves keep places in these lists, so entries may only ever be added at
/// the end of the first names.
/// </summary>
public sealed class PlayerNames
{
    private PlayerNames(NamesModel model)
    {
        FirstNames = model.first_name;
        LastNames1 = [.. model.surname1.Order(StringComparer.InvariantCulture)];
        LastNames2 = [.. model.surname2.Order(StringComparer.InvariantCulture)];
    }

    public IReadOnlyList<string> FirstNames { get; }

    public IReadOnlyList<string> LastNames1 { get; }

    public IReadOnlyList<string> LastNames2 { get; }

    /// <summary>For choosing from; what is saved is <see cref="GetUnsortedIndexFirstName"/>.</summary>
    public IReadOnlyList<string> SortedFirstNames => field ??= [.. FirstNames.Order(StringComparer.InvariantCulture)];

    public static PlayerNames Get() => new(JsonSerializer.Deserialize<NamesModel>(
        Assets.ReadText("names/playerNames-en") ?? throw new FileNotFoundException("Content has no names for players."))!);

    public static string IndexesToString(int firstNameIndex, int lastName1Index, int lastName2Index) =>
        string.Create(CultureInfo.InvariantCulture, $"{firstNameIndex} {lastName1Index} {lastName2Index}");

    /// <summary>What is missing or no number reads as 0.</summary>
    public static void StringToIndexes(string? indexes, out int firstNameIndex, out int lastName1Index, out int lastName2Index)
    {
        var parts = (indexes ?? "").Split(' ');
        int At(int place) => int.TryParse(parts.ElementAtOrDefault(place), CultureInfo.InvariantCulture, out var index) ? index : 0;
        (firstNameIndex, lastName1Index, lastName2Index) = (At(0), At(1), At(2));
    }

    /// <summary>"Nell HollyBrook". A place beyond its list, as another version may have saved it, reads as the first.</summary>
    public string FullNameFrom(int firstNameIndex, int lastName1Index, int lastName2Index) =>
        $"{At(FirstNames, firstNameIndex)} {At(LastNames1, lastName1Index)}{At(LastNames2, lastName2Index)}";

    public string FullNameFrom(string? indexes)
    {
        StringToIndexes(indexes, out var firstName, out var lastName1, out var lastName2);
        return FullNameFrom(firstName, lastName1, lastName2);
    }

    /// <summary>The place that is saved for a name; 0 for one that is not in the list.</summary>
    public int GetUnsortedIndexFirstName(string name) => PlaceOf(FirstNames, name);

    public int GetUnsortedIndexLastName1(string name) => PlaceOf(LastNames1, name);

    public int GetUnsortedIndexLastName2(string name) => PlaceOf(LastNames2, name);

    internal static string At(IReadOnlyList<string> names, int index) =>
        names.ElementAtOrDefault(index) ?? names.FirstOrDefault() ?? "";

    private static int PlaceOf(IReadOnlyList<string> names, string name) => Math.Max(0, names.ToList().IndexOf(name));

    private sealed record NamesModel(List<string> first_name, List<string> surname1, List<string> surname2);
}
