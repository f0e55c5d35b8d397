namespace Bramblemane.Game;

/// <summary>Whether an event of the calendar is running; without one it is the one that runs now.</summary>
public sealed class HappeningNode : FlowBaseNode
{
    private readonly Injected<HappeningManager> _happeningManager = new();

    public Input<HappeningAsset> Happening;

    [Output]
    public bool IsActive => _happeningManager.Required.IsHappeningActive(Meant);

    [Output]
    public bool IsExpired => _happeningManager.Required.HasHappeningExpired(Meant);

    private HappeningAsset? Meant => Happening.Read() ?? _happeningManager.Required.ActiveHappening;
}
