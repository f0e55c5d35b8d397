namespace Bramblemane.Game;

/// <summary>The language of the game's texts.</summary>
public static partial class Localization
{
    public record struct ChangedEvent(string LanguageCode);
}
