namespace Bramblemane.Engine;

/// <summary>The folder of the one player who plays: saves, preferences, logs. Each profile plays once at a time.</summary>
public static class Profile
{
    private static FileStream? _lock;

    public static string Folder { get; private set; } = "";

    /// <summary>Holds the account's key and saves. It is <see cref="Folder"/>, unless the game names another before it reads any.</summary>
    public static string AccountFolder { get; set; } = "";

    public static string DefaultFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Bramblemane");

    /// <summary>False for a folder that is closed to this player or holds a file that is, and for one on a disk that takes nothing.</summary>
    public static bool CanWrite(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            if (Array.Exists(Directory.GetFiles(folder), IsClosed))
            {
                return false;
            }

            using var trial = File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose);
            return true;
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            return false;
        }
    }

    /// <summary>False when another game already plays this profile, or nothing can be written there.</summary>
    internal static bool TryOpen(string folder)
    {
        if (!CanWrite(folder))
        {
            return false;
        }

        _lock = FolderClaim.Take(folder);
        if (_lock is null)
        {
            return false;
        }

        Folder = AccountFolder = folder;
        return true;
    }

    internal static void Close()
    {
        _lock?.Dispose();
        _lock = null;
        Folder = AccountFolder = "";
    }

    /// <summary>What another user wrote here can be replaced, but nothing may take the place of a save that cannot be read.</summary>
    private static bool IsClosed(string file)
    {
        try
        {
            File.OpenHandle(file, share: FileShare.ReadWrite | FileShare.Delete).Dispose();
            return false;
        }
        catch (IOException)
        {
            // Somebody uses it or has just deleted it, or it is the server's socket.
            return false;
        }
        catch (UnauthorizedAccessException)
        {
            return true;
        }
    }
}
