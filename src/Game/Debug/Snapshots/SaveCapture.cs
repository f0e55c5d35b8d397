namespace Bramblemane.Game;

/// <summary>Writes the running game down as a <see cref="SavedPlayer"/>: a folder that only has to be moved into content/players.</summary>
public static class SaveCapture
{
    public const string FileEnding = ".bytes";

    /// <summary>Call when everything is saved. Answers the new folder, which has the name of the snapshot.</summary>
    public static string Save(User user, string parentFolder, string saveName)
    {
        var folder = Directory.CreateDirectory(Path.Combine(parentFolder, saveName)).FullName;
        var fileNames = CopySaveToFolder(folder);

        // Coins and items belong to the account and not to the files, so the snapshot lists them to be given anew.
        File.WriteAllLines(Path.Combine(folder, "player.yaml"),
        [
            $"{Quote(saveName)}:",
            $"  is: {nameof(SavedPlayer)}",
            "  saveFileNames:",
            .. fileNames.Select(name => $"    - {Quote(name)}"),
            $"  coins: {user.Currency.Soft}",
            user.Items.UniqueItems.Any() ? "  items:" : "",
            .. user.Items.UniqueItems.Select(item => $"    {Quote(item.Name)}: {user.Items.NumberOfItem(item)}"),
        ]);
        return folder;
    }

    private static List<string> CopySaveToFolder(string folder)
    {
        List<string> names = [];
        foreach (var file in Directory.GetFiles(Profile.AccountFolder, $"*.{StorageManager.SaveExt}").Order())
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (!name.Contains("offline", StringComparison.Ordinal))
            {
                File.Copy(file, Path.Combine(folder, name + FileEnding), overwrite: true);
                names.Add(name);
            }
        }

        return names;
    }

    private static string Quote(string text) => $"'{text.Replace("'", "''", StringComparison.Ordinal)}'";
}
