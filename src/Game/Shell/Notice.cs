namespace Bramblemane.Game;

/// <summary>A message for which no game can start: a scope with texts and a way out.</summary>
[CreationOrder(-1000)]
public sealed class Notice : ComponentDependencyInstaller
{
    public void Quit() => GameHost.Quit();

    protected override void OnWake()
    {
        Create();
        RegisterDependency(SceneObject.Get<LocalizationManager>());
        Build();
    }
}
