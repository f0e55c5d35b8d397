/*
 * Turns yaml files handed to the compiler as additional texts into the source of three enums.
 * Initialize reduces the files to names and lines, gathers them, picks lines by file name, pulls
 * names out with regular expressions and passes them to Write. No numbers are written out, so
 * order decides the values: a new name in the middle shifts those after it.
 */
using System;
using System.Collections.Generic;
using System.Collections.Immutable;
using System.IO;
using System.Linq;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Bramblemane.Generators;

/// <summary>
/// Gives code names for what content lists in order: the tags, the kinds of sequence, and the texts of the English
/// tables. The value of each name is its place, so writing a new line in content is all it takes to have the name.
/// </summary>
[Generator]
public sealed class ContentEnums : IIncrementalGenerator
{
    /// <summary>
    /// Takes keys that begin in the first column, so indented lines, comments and quoted keys fall
    /// out. The second group is filled only when parent stands alone in braces on the same line:
    /// "Red: { parent: Colour }" gives Red and Colour, while "Red:" gives Red and an empty string.
    /// </summary>
    private static readonly Regex Entry = new(@"^([^\s#'""][^:]*):(?:\s*\{\s*parent:\s*([^,}]+?)\s*\})?");
    private static readonly Regex Text = new("^ +([A-Z][A-Z0-9_]*):");

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider
            .Where(file => file.Path.EndsWith(".yaml", StringComparison.Ordinal))
            .Select((file, cancellation) => (Name: Path.GetFileName(file.Path), Lines: LinesOf(file, cancellation)))
            .Collect();
        context.RegisterSourceOutput(files, (output, all) =>
        {
            // Sorted because the texts of several files run into one enum, whose values must not
            // depend on the order in which the files arrive.
            var ordered = all.OrderBy(file => file.Name, StringComparer.Ordinal).ToArray();
            Write(output, "TagType", "What content is classified by; the value is the tag's place in the list of tags.", TagNames(LinesIn(ordered, "tags.yaml")));
            Write(output, "SequenceOrderType", "What waits its turn for a free screen.", EntryNames(LinesIn(ordered, "sequence-orders.yaml")));
            // A key found twice keeps its first place. False sorts before true and the sort is
            // stable, so APP_DEFAULT, where it exists, moves to 0 and the rest keep their order.
            Write(output, "LocalizationEnum", "Every text of the game.", ordered
                .Where(file => file.Name.EndsWith(".en.yaml", StringComparison.Ordinal))
                .SelectMany(file => file.Lines)
                .Select(line => Text.Match(line))
                .Where(match => match.Success)
                .Select(match => match.Groups[1].Value)
                .Distinct()
                .OrderBy(key => key != "APP_DEFAULT"));
        });
    }

    private static ImmutableArray<string> LinesOf(AdditionalText file, CancellationToken cancellation) =>
        file.GetText(cancellation)?.Lines.Select(line => line.ToString()).ToImmutableArray() ?? ImmutableArray<string>.Empty;

    private static IEnumerable<string> LinesIn(IEnumerable<(string Name, ImmutableArray<string> Lines)> files, string name) =>
        files.Where(file => file.Name == name).SelectMany(file => file.Lines);

    private static IEnumerable<Match> Entries(IEnumerable<string> lines) =>
        lines.Select(line => Entry.Match(line)).Where(match => match.Success && match.Groups[1].Value != "every");

    private static IEnumerable<string> EntryNames(IEnumerable<string> lines) =>
        Entries(lines).Select(match => Friendly(match.Groups[1].Value));

    /// <summary>A tag carries the names of all it stands below: HAIR___HAIRCOLOR___HAIRCOLORRED.</summary>
    private static IEnumerable<string> TagNames(IEnumerable<string> lines)
    {
        // A tag listed twice makes ToDictionary throw.
        var parents = Entries(lines).ToDictionary(match => match.Groups[1].Value, match => match.Groups[2].Value);
        return parents.Keys.ToArray().Select(name =>
        {
            var path = new List<string>();
            // Climbs from the tag towards its root, putting each parent in front. An unlisted
            // parent still gets its name in but ends the path, and the bound on the count stops
            // parents that form a circle.
            for (var tag = name; tag.Length > 0 && path.Count < parents.Count; tag = parents.TryGetValue(tag, out var parent) ? parent : "")
            {
                path.Insert(0, Friendly(tag.ToUpperInvariant().Replace(" ", "")));
            }

            return string.Join("___", path);
        });
    }

    /// <summary>
    /// Spaces become underscores and other characters outside letters, digits and underscores
    /// vanish: "Level up!" gives Level_up.
    /// </summary>
    private static string Friendly(string name) => Regex.Replace(name.Replace(' ', '_'), "[^a-zA-Z0-9_]+", "");

    private static void Write(SourceProductionContext output, string name, string summary, IEnumerable<string> values)
    {
        var source = new StringBuilder()
            .Append("namespace Bramblemane.Game;\n\n/// <summary>").Append(summary).Append("</summary>\npublic enum ").Append(name).Append("\n{\n");
        foreach (var value in values)
        {
            source.Append("    ").Append(value).Append(",\n");
        }

        output.AddSource(name + ".g.cs", SourceText.From(source.Append("}\n").ToString(), Encoding.UTF8));
    }
}
