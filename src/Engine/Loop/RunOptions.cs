namespace Bramblemane.Engine;

/// <summary>How one run of the game is started.</summary>
public sealed record RunOptions
{
    public string ProfileFolder { get; init; } = Profile.DefaultFolder;

    /// <summary>The server of what the player owns. Empty: the game looks for the user's own and starts it when none answers.</summary>
    public string ServerUrl { get; init; } = "";

    /// <summary>Where friends and rooms are looked for; empty for the same server.</summary>
    public string FriendsUrl { get; init; } = "";

    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    public bool IsHeadless { get; init; }

    /// <summary>The game offers its tools for testers.</summary>
    public bool IsDebug { get; init; }

    /// <summary>The run only checks the content, and lists the mistakes itself instead of logging them.</summary>
    public bool ChecksContent { get; init; }

    /// <summary>The scene to open instead of the game's own start; empty for the game itself.</summary>
    public string SceneName { get; init; } = "";

    /// <summary>The link that the game was opened with; empty when there was none.</summary>
    public string Link { get; init; } = "";

    /// <summary>Lets time follow the steps from this moment on, for tests.</summary>
    public DateTime? TestStart { get; init; }

    /// <summary>Of <see cref="Chance"/>; without one, every run has its own.</summary>
    public int? Seed { get; init; }

    /// <summary>Null for a window that suits the player's screen.</summary>
    public (int Width, int Height)? WindowSize { get; init; }
}
