namespace Bramblemane.Game;

/// <summary>
/// The save files of this profile. Files that change together are swapped together: after a crash at any moment either
/// all of them are new or none is. The text before the last is kept, and nothing unreadable is thrown away.
/// </summary>
internal static class SaveFiles
{
    private const string New = ".new";
    private const string Previous = ".previous";

    /// <summary>Lists files whose new texts are complete; while it exists, they still have to be swapped in.</summary>
    private static string CommitFile => Path.Combine(Profile.Folder, "saves.commit");

    public static void Write(IReadOnlyCollection<(string Path, string Text)> files)
    {
        foreach (var (path, text) in files)
        {
            using var stream = new FileStream(path + New, FileMode.Create, FileAccess.Write, FileShare.None);
            stream.Write(System.Text.Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }

        SafeFile.WriteAllText(CommitFile, string.Join('\n', files.Select(file => Path.GetFileName(file.Path))));
        Swap();
    }

    /// <summary>Finishes what a crash interrupted; call it before reading.</summary>
    public static void Recover()
    {
        if (File.Exists(CommitFile))
        {
            Swap();
        }
    }

    /// <summary>The newest text that is whole, or null for a player without one.</summary>
    public static string[]? Read(string path)
    {
        foreach (var candidate in new[] { path, path + Previous })
        {
            if (!File.Exists(candidate))
            {
                continue;
            }

            var text = File.ReadAllText(candidate);
            if (text.Length > 0 && SaveText.TryDecodeJson(text, out var fields))
            {
                return fields;
            }

            PutAside(Path.GetFileName(candidate), text);
            Log.W("A save file is damaged, the one before it takes its place:", Path.GetFileName(candidate));
        }

        return null;
    }

    /// <summary>Keeps a text that cannot be read, for whoever might repair it.</summary>
    public static void PutAside(string name, string text)
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(Profile.Folder, "damaged")).FullName;
            File.WriteAllText(Path.Combine(folder, $"{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}-{name}"), text);
        }
        catch (IOException exception)
        {
            Log.W("A damaged text could not be put aside:", exception.Message);
        }
    }

    private static void Swap()
    {
        foreach (var name in File.ReadAllLines(CommitFile))
        {
            var path = Path.Combine(Profile.Folder, name);
            if (!File.Exists(path + New))
            {
                continue;
            }

            if (File.Exists(path))
            {
                File.Move(path, path + Previous, overwrite: true);
            }

            File.Move(path + New, path);
        }

        File.Delete(CommitFile);
    }
}
