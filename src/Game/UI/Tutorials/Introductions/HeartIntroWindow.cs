namespace Bramblemane.Game;

/// <summary>Introduces the button that begins befriending.</summary>
public sealed class HeartIntroWindow : FeatureIntroWindow
{
    protected override Type ButtonType => typeof(HUDBefriendingButton);

    protected override void UseFeature()
    {
        Close();
        if (HUD.CanGetComponent<HUDBefriendingButton>(out var heartButton))
        {
            heartButton.OnClick();
        }

        // Only now, when befriending has left it few buttons.
        HUD.Show();
    }
}
