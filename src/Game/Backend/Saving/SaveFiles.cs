using System.Text;

namespace Bramblemane.Game;

/// <summary>
/// The save files of this profile. A save takes two moves, because a busy disk can need seconds to promise anything.
/// <see cref="Keep"/> puts the newest text of every group into one file without waiting for the disk, which outlasts a crash
/// of the game. <see cref="Flush"/> then brings each into its own file for good, which outlasts a crash of the machine: all
/// of them or none. So each text is there twice, the one before it is kept too, and nothing unreadable is thrown away.
/// </summary>
internal sealed class SaveFiles
{
    private const string New = ".new";
    private const string Previous = ".previous";

    private readonly Lock _gate = new();
    private readonly Dictionary<string, byte[]> _newest = [];
    private readonly Dictionary<string, byte[]?> _flushed = [];

    /// <summary>Lines that are in turns a group's identifier and its text.</summary>
    private static string NewestFile => StorageManager.GetSavePath("newest");

    /// <summary>Lists groups whose new files are complete; while it exists, they still have to be swapped in.</summary>
    private static string CommitFile => Path.Combine(Profile.AccountFolder, "saves.commit");

    /// <summary>Keeps a text that cannot be read, in case somebody can repair it.</summary>
    public static void PutAside(string name, ReadOnlySpan<byte> text)
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(Profile.AccountFolder, "damaged")).FullName;
            File.WriteAllBytes(Path.Combine(folder, FormattableString.Invariant($"{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}-{name}")), text);
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            Log.W("A damaged text could not be put aside:", exception.Message);
        }
    }

    /// <summary>Finishes what a crash interrupted, and finds the newest whole text of each group that has one.</summary>
    public Dictionary<string, byte[]> Read(IEnumerable<string> identifiers)
    {
        Swap();
        var kept = SaveText.Split(ReadWhole(NewestFile), '\n').Chunk(2).ToDictionary(pair => pair[0], pair => Encoding.ASCII.GetBytes(pair[1]));
        var found = new Dictionary<string, byte[]>();
        foreach (var identifier in identifiers)
        {
            var path = StorageManager.GetSavePath(identifier);
            var own = ReadWhole(path);
            if (new[] { own ?? ReadWhole(path + Previous), kept.GetValueOrDefault(identifier) }.OfType<byte[]>().MaxBy(VersionOf) is { } text)
            {
                found[identifier] = _newest[identifier] = text;
                _flushed[identifier] = own;
            }
        }

        return found;
    }

    /// <summary>May run on one thread while <see cref="Flush"/> runs on another.</summary>
    public void Keep(IEnumerable<(string Identifier, byte[] Text)> texts)
    {
        byte[][] lines;
        lock (_gate)
        {
            foreach (var (identifier, text) in texts)
            {
                _newest[identifier] = text;
            }

            lines = [.. _newest.SelectMany(group => new[] { Encoding.ASCII.GetBytes(group.Key), group.Value })];
        }

        try
        {
            SafeFile.WhenFree(() => File.WriteAllBytes(NewestFile + New, SaveText.Join(lines, '\n')));
            SafeFile.Replace(NewestFile + New, NewestFile);
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            // The flush that follows writes the same texts, and tells the player when it cannot.
        }
    }

    /// <summary>Throws when the disk refuses; the next call writes what is still owed.</summary>
    public void Flush()
    {
        KeyValuePair<string, byte[]>[] owed;
        lock (_gate)
        {
            owed = [.. _newest.Where(group => group.Value != _flushed.GetValueOrDefault(group.Key))];
        }

        if (owed.Length == 0)
        {
            return;
        }

        Swap();
        foreach (var (identifier, text) in owed)
        {
            SafeFile.WriteForGood(StorageManager.GetSavePath(identifier) + New, text);
        }

        SafeFile.WriteAllText(CommitFile, string.Join('\n', owed.Select(group => Path.GetFileName(StorageManager.GetSavePath(group.Key)))));
        Swap();
        foreach (var (identifier, text) in owed)
        {
            _flushed[identifier] = text;
        }
    }

    private static long VersionOf(byte[] text) => SaveText.TryDecodeJson(text, out var fields) ? SaveText.VersionIn(fields) : -1;

    private static byte[]? ReadWhole(string path)
    {
        if (!File.Exists(path))
        {
            return null;
        }

        var text = SafeFile.ReadAllBytes(path);
        if (SaveText.IsWhole(text))
        {
            return text;
        }

        PutAside(Path.GetFileName(path), text);
        Log.W("A save file is damaged, another copy takes its place:", Path.GetFileName(path));
        return null;
    }

    private static void Swap()
    {
        if (!File.Exists(CommitFile))
        {
            return;
        }

        foreach (var name in SafeFile.WhenFree(() => File.ReadAllLines(CommitFile)))
        {
            var path = Path.Combine(Profile.AccountFolder, name);
            if (!File.Exists(path + New))
            {
                continue;
            }

            if (File.Exists(path))
            {
                SafeFile.Replace(path, path + Previous);
            }

            SafeFile.Replace(path + New, path);
        }

        SafeFile.WhenFree(() => File.Delete(CommitFile));
    }
}
