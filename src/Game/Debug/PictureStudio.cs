namespace Bramblemane.Game;

/// <summary>
/// Renders the pictures that the content server hands out from the game's own models. Each child with a
/// <see cref="PictureSet"/> is switched on in turn and saved in the folder "downloads" of the profile; then the program ends.
/// </summary>
public sealed class PictureStudio : Component
{
    /// <summary>Grass grows and animals settle meanwhile.</summary>
    private const float SecondsBeforeEach = 1.5f;

    protected override void OnStart() => StartRoutine(CoPhotograph());

    private IEnumerator<Wait?> CoPhotograph()
    {
        foreach (var set in SceneObject.GetAllInChildren<PictureSet>(inactiveToo: true).ToArray())
        {
            set.SceneObject.ActiveSelf = true;
            yield return Wait.Seconds(SecondsBeforeEach);
            set.Save(Path.Combine(Profile.Folder, "downloads"));
            set.SceneObject.ActiveSelf = false;
        }

        GameHost.Quit();
    }
}
