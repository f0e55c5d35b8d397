namespace Bramblemane.Game;

/// <summary>Shows a first picture before anything heavy is loaded.</summary>
public sealed class PreloadScene : Component
{
    [Authored]
    private string _sceneName = "Splash";

    protected override void OnStart() => StartRoutine(CoLoad());

    private IEnumerator<Wait?> CoLoad()
    {
        yield return null;
        yield return null;
        yield return SceneLoader.Load(_sceneName);
    }
}
