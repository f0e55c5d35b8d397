namespace Bramblemane.Game;

/// <summary>Introduces the button that begins befriending.</summary>
public sealed class HeartIntroWindow : FeatureIntroWindow
{
    protected override Type ButtonType => typeof(HUDBefriendingButton);

    protected override void UseFeature()
    {
        // Befriending brings a HUD of its own, but only while the animal is still in range.
        if (!HUD.CanGetComponent<HUDBefriendingButton>(out var heartButton) || !heartButton.ConditionsFulfilled)
        {
            Skip();
            return;
        }

        Close();
        heartButton.OnClick();
        HUD.Show();
    }
}
