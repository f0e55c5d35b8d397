namespace Bramblemane.Engine;

/// <summary>Keeps a folder for one program at a time, for as long as the file is open.</summary>
public static class FolderClaim
{
    /// <summary>Null while another program has the folder, or when its mark is closed to this user.</summary>
    public static FileStream? Take(string folder)
    {
        var file = Path.Combine(folder, "in-use");
        try
        {
            return SafeFile.WhenFree(() => Open(file));
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            return null;
        }
    }

    private static FileStream Open(string file)
    {
        try
        {
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (UnauthorizedAccessException)
        {
            // Left by another user's start, or by a backup that one put back. Disks in a network may lock nothing for those who only read.
            return new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None);
        }
    }
}
