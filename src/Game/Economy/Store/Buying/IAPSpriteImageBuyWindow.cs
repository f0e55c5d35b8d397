namespace Bramblemane.Game;

/// <summary>A buy window that shows its product as a picture from the content server.</summary>
public abstract class IAPSpriteImageBuyWindow : IAPBuyWindow
{
    protected override void SetupImage() => View.DisplayImage.LoadThumbnail(IapItem);
}
