namespace Bramblemane.Game.DebugMenu;

/// <summary>
/// One page of the testers' menu. <see cref="Setup"/> writes its rows from the state of the game, and runs again after each
/// use of a control, so that no page has to keep its rows up to date.
/// </summary>
[OnRectangle]
public abstract class Page : Component
{
    [Sibling]
    private PageRows _rows = null!;

    public abstract string Title { get; }

    public virtual bool RememberSelection => true;

    /// <summary>The page is also in the short menu.</summary>
    public virtual bool AvailableForTesters => false;

    protected static User User => Core.Require<UserManager>().LocalUser;

    protected static DebugManager DebugManager => Core.Require<DebugManager>();

    protected virtual bool NeedsArea => true;

    protected PageRows Rows => _rows;

    public virtual void StartPage(int index)
    {
        DebugManager.CurrentButtonPressed = RememberSelection ? index : 0;
        Rebuild();
    }

    protected static void ReloadScene()
    {
        var scenes = Core.Require<SceneManager>();
        TravelTo(scenes.CurrentSceneInfo!);
    }

    protected static void TravelTo(SceneAsset area)
    {
        DebugManager.CloseAndResetDebugMenu();
        Core.Require<SceneManager>().SwitchTo(area);
    }

    protected abstract void Setup();

    protected void Rebuild()
    {
        _rows.Clear();
        if (NeedsArea && !(GameLevel.IsValid && User.IsLoaded))
        {
            _rows.AddText("This page works in an area only.");
            return;
        }

        Setup();
    }

    protected override void OnStep()
    {
        if (_rows.IsStale)
        {
            Rebuild();
        }
    }
}
