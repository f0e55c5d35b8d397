/*
 * Turns the parser's events into a tree of text, list and map nodes, with one recursive call of
 * ReadNode for each node. The first Read opens the file and hands it to the second, which deals
 * with empty input and collects YAML errors as problems.
 */
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Bramblemane.Engine;

/// <summary>Reads one YAML file into nodes that remember their lines.</summary>
public static class ContentFile
{
    /// <summary>The file's outermost map, or null after a syntax error, which is added to <paramref name="problems"/>.</summary>
    public static ContentNode? Read(string path, string shownName, ICollection<ContentProblem> problems)
    {
        // This stands outside the try: a file that cannot be opened throws to the caller and is
        // not added to the problems.
        using var text = File.OpenText(path);
        return Read(text, shownName, problems);
    }

    public static ContentNode? Read(TextReader text, string shownName, ICollection<ContentProblem> problems)
    {
        try
        {
            var parser = new Parser(text);
            parser.Consume<StreamStart>();
            // Empty input, or comments alone, holds no document. It counts as a map without
            // fields, not as an error.
            if (parser.Accept<StreamEnd>(out _))
            {
                return ContentNode.OfMap(shownName, 1);
            }

            parser.Consume<DocumentStart>();
            return ReadNode(parser, shownName, problems);
        }
        catch (YamlException exception)
        {
            // One such error drops the whole file, even the nodes read before it.
            problems.Add(new ContentProblem(shownName, (int)exception.Start.Line, "", "", exception.Message));
            return null;
        }
    }

    private static ContentNode ReadNode(Parser parser, string file, ICollection<ContentProblem> problems)
    {
        if (parser.TryConsume<Scalar>(out var scalar))
        {
            return ContentNode.OfText(scalar.Value, file, (int)scalar.Start.Line);
        }

        if (parser.TryConsume<SequenceStart>(out var sequence))
        {
            var list = ContentNode.OfList(file, (int)sequence.Start.Line);
            while (!parser.TryConsume<SequenceEnd>(out _))
            {
                list.Add(ReadNode(parser, file, problems));
            }

            return list;
        }

        // An alias such as *base is neither text, list nor map and ends here; Read turns the
        // exception into a problem.
        if (!parser.TryConsume<MappingStart>(out var mapping))
        {
            throw new YamlException(parser.Current!.Start, parser.Current.End, "Anchors and aliases are not used in content; extend an entry instead.");
        }

        var map = ContentNode.OfMap(file, (int)mapping.Start.Line);
        while (!parser.TryConsume<MappingEnd>(out _))
        {
            var key = parser.Consume<Scalar>();
            if (map.TryGet(key.Value, out _))
            {
                // Reading goes on after this, because the value's events must be consumed before
                // the next key.
                problems.Add(new ContentProblem(file, (int)key.Start.Line, "", key.Value, "is written twice"));
            }

            map.Set(key.Value, ReadNode(parser, file, problems));
        }

        return map;
    }
}
