namespace Bramblemane.Engine;

/// <summary>Where labels get the text of a key from. The game sets it when it knows the player's language.</summary>
public static class TextSource
{
    static TextSource() => RunStatics.Register(() => Find = null);

    /// <summary>Answers null for a key it does not know.</summary>
    public static Func<string, string?>? Find { get; set; }

    /// <summary>For texts from outside, which may be the key of one that the game has in every language.</summary>
    public static string Translate(string text) => Find?.Invoke(text.Trim()) ?? text;

    /// <summary>Lets every label read its text again, after another language or font was chosen.</summary>
    public static void AnnounceChange()
    {
        foreach (var label in SceneLoader.FindAll<Label>(inactiveToo: true))
        {
            label.Refresh();
        }
    }
}
