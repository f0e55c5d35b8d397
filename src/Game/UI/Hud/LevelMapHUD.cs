namespace Bramblemane.Game;

/// <summary>Lies over the map of an area.</summary>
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
