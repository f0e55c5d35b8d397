using Bramblemane.Server;

namespace Bramblemane.Game.Tests;

/// <summary>Tests that start the game more than once; their folders go when they end.</summary>
public abstract class PlayerTests : IDisposable
{
    private readonly List<string> _folders = [];

    public void Dispose()
    {
        _folders.ForEach(folder => Directory.Delete(folder, recursive: true));
        GC.SuppressFinalize(this);
    }

    protected string NewFolder()
    {
        var folder = Directory.CreateTempSubdirectory("bramblemane-player-").FullName;
        _folders.Add(folder);
        return folder;
    }
}

/// <summary>A player who is logged in. A second run in the same folder is the next start of the same game.</summary>
internal sealed class PlayerRun : IDisposable
{
    private readonly GameRun _run;

    /// <param name="content">Entries that the game has beside its own in this run.</param>
    /// <param name="server">One that several players share, in place of a server of the player's own.</param>
    public PlayerRun(string folder, bool load = true, DateTime? clock = null, string content = "", string friends = "", string server = "")
    {
        var options = new RunOptions { ProfileFolder = folder, TestStart = clock, FriendsUrl = friends, ServerUrl = server };
        _run = GameRun.OfGame(content.Length == 0 ? options : options with { ContentFolder = AddContent(options.ContentFolder, folder, content) });
        Folder = folder;
        _run.Step(2);
        if (load)
        {
            Load();
        }
    }

    public string Folder { get; }

    public GameServer Server => _run.Server;

    public BackendManager Backend => Core.Get<BackendManager>()!;

    public StorageManager Storage => Core.Get<StorageManager>()!;

    public User User => Core.Get<UserManager>()!.LocalUser;

    /// <summary>Coins here and in the account, as "120/100".</summary>
    public string Coins => $"{User.Currency.Soft}/{Backend.PlayerVirtualCurrencys["CC"]}";

    public PlayerRun Load()
    {
        Ask<bool>(answer => Backend.RequestToken(success => answer(success)));
        Assert.True(Ask<bool>(Core.Get<UserManager>()!.LoadOnlineUser));
        return this;
    }

    public PlayerRun Save()
    {
        _run.StepUntil(() => Storage.IsSaved, what: "saving");
        return this;
    }

    public PlayerRun Play(float seconds)
    {
        _run.Step((int)(seconds * Clock.StepsPerSecond));
        return this;
    }

    public PlayerRun ExpectErrors(int count)
    {
        _run.ExpectErrors(count);
        return this;
    }

    /// <summary>Asks something that is answered in a later step.</summary>
    public T Ask<T>(Action<Action<T>> ask)
    {
        var answers = new List<T>();
        ask(answers.Add);
        _run.StepUntil(() => answers.Count > 0, what: "the answer");
        return Assert.Single(answers);
    }

    /// <summary>Puts into <paramref name="copy"/> what would be left of the game if the power failed now.</summary>
    public string CopyAsAfterCrash(string copy)
    {
        foreach (var file in Directory.GetFiles(Folder, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith("in-use", StringComparison.Ordinal)))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }

        return copy;
    }

    public void Dispose() => _run.Dispose();

    public static string AddContent(string folder, string profile, string content)
    {
        var joined = Directory.CreateDirectory(Path.Combine(profile, "content")).FullName;
        foreach (var entry in Directory.GetFileSystemEntries(folder).Where(entry => !Path.Exists(Path.Combine(joined, Path.GetFileName(entry)))))
        {
            File.CreateSymbolicLink(Path.Combine(joined, Path.GetFileName(entry)), entry);
        }

        File.WriteAllText(Path.Combine(joined, "added-by-test.yaml"), content);
        return joined;
    }
}
