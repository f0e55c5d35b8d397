/*
 * Sets up the dependency scope of its scene on waking: it creates the scope, registers itself and
 * the managers found among its scene object's children, and builds the scope last. The static
 * instance is set before that and cleared on destruction.
 */
namespace Bramblemane.Game;

/// <summary>The scope of a menu scene: fewer managers, and no player.</summary>
[CreationOrder(-900)]
public sealed class MenuLevel : ComponentDependencyInstaller
{
    public static MenuLevel? Instance { get; private set; }

    public static bool IsValid => Instance.IsAlive();

    protected override void OnWake()
    {
        Instance = this;
        Create().RegisterDependency(this);
        Register<CameraManager>();
        Register<InputManager>();
        Register<UIManager>();
        Register<ObjectScreenshotterManager>();
        Register<TextureMerger2Manager>();
        Register<SequenceManager>();
        Register<GameTimeManager>();
        Register<DialogueManager>();
        Build();
    }

    protected override void OnDestroy()
    {
        Instance = null;
        base.OnDestroy();
    }

    /// <summary>
    /// Inactive children are searched too, so a manager may sit on an object that is switched off.
    /// </summary>
    private void Register<T>()
        where T : Component => RegisterDependency(SceneObject.GetInChildren<T>(inactiveToo: true));
}
