namespace Bramblemane.Game;

/// <summary>Stands for an element while the map is open. It lies on the screen, so it has one size at every zoom and can be clicked.</summary>
[OnRectangle]
public abstract class LevelMapMarkerBase : Component
{
    [Inject]
    private LevelMapManager _levelMapManager = null!;

    [Sibling]
    private LevelMapIcon _levelMapIcon = null!;

    public LevelMapElement Element { get; private set; } = null!;

    public virtual bool ShowAboveFogOfWar => true;

    /// <summary>Higher ones lie on top.</summary>
    public virtual int SortingOrder => 0;

    protected LevelMapIcon LevelMapIcon => _levelMapIcon;

    protected LevelMapCamera Camera { get; private set; } = null!;

    public void Show(LevelMapElement element, LevelMapCamera camera)
    {
        (Element, Camera, SceneObject.Name) = (element, camera, element.SceneObject.Name);
        SceneObject.ActiveSelf = Dress() && (ShowAboveFogOfWar || _levelMapManager.MapFogManager.IsAreaDiscovered(element.Transform.Position));
        Follow();
    }

    public virtual void Hide()
    {
    }

    /// <summary>Called when all markers are there.</summary>
    public virtual void HandleDependencies()
    {
    }

    public void Follow()
    {
        if (!Element.IsAlive())
        {
            SceneObject.ActiveSelf = false;
        }
        else if (SceneObject.ActiveSelf)
        {
            Transform.Position = new Vector3(Camera.WorldToScreen(Element.Transform.Position) + Element.Offset, 0);
            OnFollow();
        }
    }

    /// <summary>Chooses what it shows; false when there is nothing to show.</summary>
    protected abstract bool Dress();

    protected virtual void OnFollow()
    {
    }

    /// <summary>Turns a part that points up the way the element faces.</summary>
    protected void TurnWithElement(Transform part) =>
        part.LocalRotation = Turn.FromDegrees(new Vector3(0, 0, Camera.Yaw - Turn.YawOf(Element.Transform.Forward)));
}
