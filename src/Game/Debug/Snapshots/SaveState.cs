namespace Bramblemane.Game;

/// <summary>
/// Lets a tester play one of the <see cref="SavedPlayer"/>s from the next start on. That game has a folder and so an account
/// of its own: the tester's own saves are neither read nor written, here or on the server.
/// </summary>
public static class SaveState
{
    private const string SelectionKey = "Save Override";
    private const string PendingKey = "Save Override Loaded";

    /// <summary>The selected snapshot has yet to be laid out afresh.</summary>
    public static bool NewSaveOverride
    {
        get => Preferences.GetInt(PendingKey) == 1;
        private set
        {
            Preferences.Set(PendingKey, value ? 1 : 0);
            Preferences.Flush();
        }
    }

    public static string CurrentSelectedSave
    {
        get => Preferences.GetText(SelectionKey);
        set
        {
            Preferences.Set(SelectionKey, value);
            NewSaveOverride = value.Length > 0;
        }
    }

    public static bool HasSaveOverride => CurrentSelectedSave.Length > 0;

    /// <summary>This run plays a snapshot, whatever has been selected since it began.</summary>
    public static bool IsPlayingSnapshot => Profile.AccountFolder == SnapshotFolder;

    private static string SnapshotFolder => Path.Combine(Profile.Folder, "snapshot");

    /// <summary>Names the snapshot whose folder is laid out but whose player has not been given anything yet.</summary>
    private static string UnfinishedFile => Path.Combine(SnapshotFolder, "unfinished");

    public static IEnumerable<string> AvailableSaves() => Assets.AllOf<SavedPlayer>().Select(player => player.Name);

    public static void RemoveCurrentSaveDataOverride() => CurrentSelectedSave = "";

    /// <summary>Call before anything logs in. A run without the menu could not switch a snapshot off, so it plays the own game.</summary>
    internal static void BeginRun()
    {
        if (!GameHost.CurrentOptions.IsDebug || !HasSaveOverride)
        {
            return;
        }

        if (Assets.Find<SavedPlayer>(CurrentSelectedSave) is not { } player)
        {
            Log.E("No save with name", CurrentSelectedSave, "found");
            RemoveCurrentSaveDataOverride();
            return;
        }

        Profile.AccountFolder = SnapshotFolder;
        if (NewSaveOverride || !Directory.Exists(SnapshotFolder))
        {
            CopyOverrideSaveFiles(player);
        }
    }

    /// <summary>Call when the player's record is loaded.</summary>
    internal static void CompleteOverride()
    {
        if (IsPlayingSnapshot && File.Exists(UnfinishedFile))
        {
            Assets.Get<SavedPlayer>(File.ReadAllText(UnfinishedFile)).ApplyTo(Core.Require<UserManager>().LocalUser);
            File.Delete(UnfinishedFile);
        }
    }

    private static void CopyOverrideSaveFiles(SavedPlayer player)
    {
        if (Directory.Exists(SnapshotFolder))
        {
            Directory.Delete(SnapshotFolder, recursive: true);
        }

        Directory.CreateDirectory(SnapshotFolder);
        player.CopySaveFiles();
        SafeFile.WriteAllText(UnfinishedFile, player.Name);
        NewSaveOverride = false;
    }
}
