namespace Bramblemane.Game;

/// <summary>Knows which event of the calendar runs.</summary>
public sealed class HappeningManager : Component, IInjectable
{
    [Inject]
    private TimeManager _timeManager = null!;

    public void OnBindComplete() => this.Inject();

    public bool IsHappeningActive(HappeningAsset? happening) => happening is not null && happening.TicksStart <= _timeManager.UtcNowTicks();
}
