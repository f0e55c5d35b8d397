namespace Bramblemane.Game;

/// <summary>Lies over a map, of an area or of the overworld.</summary>
public class LevelMapHUD : HUD
{
    protected override void SetupEventListeners()
    {
    }

    protected override void RemoveEventListeners()
    {
    }

    protected override void OnInitialize()
    {
    }
}
