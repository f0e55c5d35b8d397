/*
 * Replaces placeholders such as {playerName} in one pass over the text, so braces inside an
 * inserted name are not filled in turn. DialogueManager creates it on first use and calls Fill,
 * which hands each match to Find; that reads the current user, level and storage parameters anew
 * each time.
 */
using System.Text.RegularExpressions;

namespace Bramblemane.Game;

/// <summary>Fills the names that a writer cannot know into a text. Braces that it does not understand stay as they are.</summary>
internal sealed partial class TextPlaceholders(StorageParameterInt[] horseParameters, StorageParameterString[] stringParameters)
{
    private readonly Injected<UserManager> _userManager = new();
    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<StorageParametersManager> _parameters = new();

    /// <summary>
    /// In {horseReference=NAME} the key is horseReference and the id NAME. An id may hold word
    /// characters, blanks and hyphens, so a hyphenated GUID fits.
    /// </summary>
    [GeneratedRegex(@"\{(?<key>[A-Za-z]+)(=(?<id>[\w -]+))?\}")]
    private static partial Regex Placeholder { get; }

    private User User => _userManager.Required.LocalUser;

    public string Fill(string text) => string.IsNullOrEmpty(text) ? text : Placeholder.Replace(text, Find);

    private static string? NameOf(Horse? horse) => horse.OrNone()?.HorseData.Data?.Entry?.Name;

    /// <summary>
    /// A key that takes no id stays unfilled if given one. {horseId=12} names horse 12,
    /// {horseId=1a} stays as written, and a number too large for an int gets the fallback name.
    /// </summary>
    private string Find(Match match) => (match.Groups["key"].Value, match.Groups["id"].Value) switch
    {
        ("playerName", "") => User.Profile.FullName,
        ("playerFirstName", "") => User.Profile.FirstName,
        ("playerLastName", "") => User.Profile.LastName,
        ("activeHorseName", "") => NameOf(GameLevel.Instance?.ActiveHorse) ?? User.Horses.Active?.Name ?? "Hästis",
        ("interactionHorseName", "") => NameOf(GameLevel.Instance?.InteractionHorse) ?? "Interäctis",
        ("latestFoalName", "") => _horseManager.Required.GetBreedingFoalModel(HorseManager.DevelopmentState.FoalClaimed)?.Name ?? "Fölis",
        ("activeCompanionName", "") => User.Companions.Active?.Name ?? "Companjis",
        ("horseId", { Length: > 0 } id) when id.All(char.IsAsciiDigit) =>
            (int.TryParse(id, out var number) ? User.Horses.GetHorseBy(number)?.Name : null) ?? "Hästus",
        ("horseReference", { Length: > 0 } name) => FindHorse(name, match.Value) ?? "Hästas",
        ("stringStorageParameter", { Length: > 0 } id) => FindString(id, match.Value) is { Length: > 0 } value ? value : "missing string parameter",
        _ => match.Value,
    };

    /// <summary>
    /// An unknown parameter is logged; a known one whose horse is not found gives null without a
    /// log. Find uses its fallback for both.
    /// </summary>
    private string? FindHorse(string name, string placeholder)
    {
        if (Array.Find(horseParameters, parameter => parameter.Name == name) is { } found)
        {
            return User.Horses.GetHorseBy(_parameters.Required.GetValueOrDefault(found))?.Name;
        }

        Log.E("Could not find horse reference storage parameter", placeholder);
        return null;
    }

    /// <summary>
    /// Find treats an empty stored value like a missing one, but only an unknown id is logged.
    /// </summary>
    private string? FindString(string id, string placeholder)
    {
        if (Array.Find(stringParameters, parameter => parameter.Id == id) is { } found)
        {
            return _parameters.Required.GetValueOrDefault(found);
        }

        Log.E("Could not find string storage parameter", placeholder);
        return null;
    }
}
