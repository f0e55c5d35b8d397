using System.Collections.Concurrent;
using System.Text;

namespace Bramblemane.Engine;

/// <summary>
/// All files of a content folder in one, as the build has read them: the game and its server start in half the time
/// when neither has to parse a thousand pages of text first.
/// </summary>
public static class ContentPack
{
    /// <summary>Lies in the content folder of a built game in place of the files it was made of.</summary>
    public const string FileName = "entries.pack";

    /// <summary>Nobody changes nodes once they are read, so a process that starts many runs reads them once.</summary>
    private static readonly ConcurrentDictionary<string, (DateTime Written, ContentNode[] Files)> Known = [];

    /// <summary>Each of <paramref name="files"/> is the outermost map of one file, and knows its name.</summary>
    public static void Write(string path, IReadOnlyList<ContentNode> files)
    {
        var texts = new Dictionary<string, int>(StringComparer.Ordinal);
        using var body = new MemoryStream();
        using (var writer = new BinaryWriter(body, Encoding.UTF8, leaveOpen: true))
        {
            writer.Write7BitEncodedInt(files.Count);
            foreach (var file in files)
            {
                WriteText(file.File);
                WriteNode(file);
            }

            void WriteNode(ContentNode node)
            {
                writer.Write((byte)node.Kind);
                writer.Write7BitEncodedInt(node.Line);
                switch (node.Kind)
                {
                    case ContentKind.Text:
                        WriteText(node.Text);
                        break;
                    case ContentKind.List:
                        writer.Write7BitEncodedInt(node.Items.Count);
                        foreach (var item in node.Items)
                        {
                            WriteNode(item);
                        }

                        break;
                    default:
                        writer.Write7BitEncodedInt(node.Fields.Count);
                        foreach (var (field, value) in node.Fields)
                        {
                            WriteText(field);
                            WriteNode(value);
                        }

                        break;
                }
            }

            void WriteText(string text)
            {
                if (!texts.TryGetValue(text, out var number))
                {
                    texts.Add(text, number = texts.Count);
                }

                writer.Write7BitEncodedInt(number);
            }
        }

        using var whole = new MemoryStream();
        using (var writer = new BinaryWriter(whole, Encoding.UTF8, leaveOpen: true))
        {
            writer.Write7BitEncodedInt(texts.Count);
            foreach (var text in texts.Keys)
            {
                writer.Write(text);
            }

            writer.Write(body.GetBuffer(), 0, (int)body.Length);
        }

        SafeFile.WriteAllBytes(path, whole.ToArray());
    }

    public static IReadOnlyList<ContentNode> Read(string path)
    {
        var written = File.GetLastWriteTimeUtc(path);
        if (!Known.TryGetValue(path, out var known) || known.Written != written)
        {
            Known[path] = known = (written, Parse(File.ReadAllBytes(path)));
        }

        return known.Files;
    }

    private static ContentNode[] Parse(byte[] pack)
    {
        using var reader = new BinaryReader(new MemoryStream(pack), Encoding.UTF8);
        var texts = new string[reader.Read7BitEncodedInt()];
        for (var number = 0; number < texts.Length; number++)
        {
            texts[number] = reader.ReadString();
        }

        var files = new ContentNode[reader.Read7BitEncodedInt()];
        for (var number = 0; number < files.Length; number++)
        {
            files[number] = ReadNode(ReadText());
        }

        return files;

        ContentNode ReadNode(string file)
        {
            var kind = (ContentKind)reader.ReadByte();
            var line = reader.Read7BitEncodedInt();
            if (kind == ContentKind.Text)
            {
                return ContentNode.OfText(ReadText(), file, line);
            }

            var node = kind == ContentKind.List ? ContentNode.OfList(file, line) : ContentNode.OfMap(file, line);
            for (var left = reader.Read7BitEncodedInt(); left > 0; left--)
            {
                _ = kind == ContentKind.List ? node.Add(ReadNode(file)) : node.Set(ReadText(), ReadNode(file));
            }

            return node;
        }

        string ReadText() => texts[reader.Read7BitEncodedInt()];
    }
}
