namespace Bramblemane.Game;

/// <summary>The hub of a horse, wild or owned: everything about it is found from here.</summary>
public sealed partial class Horse : Component
{
    public HorseData? HorseData { get; private set; }

    protected override void OnWake() => HorseData = Get<HorseData>();
}
