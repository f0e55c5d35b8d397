namespace Bramblemane.Game;

/// <summary>The game as the engine starts it.</summary>
public sealed class BramblemaneGame : IGame
{
    public const string FirstScene = "Preload";

    /// <summary>A scene with the run-wide managers alone, for tools and tests that log in by themselves.</summary>
    public const string ManagersScene = "Managers";

    public string Title => "Bramblemane";

    public string IconPath => "interface/icons/horse";

    /// <summary>The player's own server takes as long to start as the game does, and the serializer needs long to learn the player's record.</summary>
    public void WorkAhead(RunOptions options)
    {
        if (options is { IsHeadless: false, ServerUrl: "", SceneName: "" })
        {
            ServerLauncher.WorkAhead();
            new DefaultUserDefinition().Copy();
            WireFormat.Prepare();
        }
    }

    public void Begin(RunOptions options)
    {
        // English texts, until the player's language is known and for the content check.
        TextSource.Find = LocalizationAsset.FindEnglish;
        SaveState.BeginRun();

        // An area needs the managers and the player's record: the start-up goes on to it.
        var isArea = Assets.Find<SceneAsset>(options.SceneName) is not null;
        var scene = options.SceneName.Length > 0 && !isArea ? options.SceneName : FirstScene;
        if (SceneLoader.Load(scene) is null)
        {
            EngineLog.Error($"There is no scene named \"{scene}\".");
        }
    }

    public void Equip(Component component) => DependencyManager.Instance.Equip(component);

    public void End()
    {
    }
}
