namespace Bramblemane.Engine;

/// <summary>Switches what hangs under its object on at dusk and off at dawn, or the other way round.</summary>
public sealed class ShownByNight : Component
{
    private const float Dusk = 0.35f;

    [Authored]
    public bool ByDay { get; set; }

    protected internal override void OnStep()
    {
        var isShown = Daylight.Current.Night > Dusk != ByDay;
        foreach (var child in Transform.Children)
        {
            child.SceneObject.ActiveSelf = isShown;
        }
    }
}
