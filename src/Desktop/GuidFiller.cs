/*
 * Rewrites only those YAML files below the folder that hold a placeholder, and gives each match an
 * id of its own.
 */
using System.Text.RegularExpressions;

namespace Bramblemane.Desktop;

/// <summary>Spares authors the making of saved ids: they write <c>guid: new</c>.</summary>
internal static partial class GuidFiller
{
    public static int Fill(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*.yaml", SearchOption.AllDirectories))
        {
            var text = File.ReadAllText(file);
            if (Wanted().Count(text) is var count and > 0)
            {
                File.WriteAllText(file, Wanted().Replace(text, _ => Guid.NewGuid().ToString()));
                Console.WriteLine($"{file}: {count} new");
            }
        }

        return 0;
    }

    /// <summary>
    /// The lookarounds keep key and ending out of the match, so only the word itself is replaced;
    /// "guid: newer" stays as it is.
    /// </summary>
    [GeneratedRegex(@"(?<=\b(guid|id): )new(?=\s*([,}]|$))", RegexOptions.Multiline | RegexOptions.IgnoreCase)]
    private static partial Regex Wanted();
}
