/*
 * Each loader hides the image, asks a manager for the picture and leaves the rest to Show, which
 * runs when the answer comes. The managers are fetched through Core.Require, since a static class
 * gets nothing injected.
 */
namespace Bramblemane.Game;

/// <summary>Fills images with pictures that arrive later. An image stays hidden until then, and may be gone by then.</summary>
public static class PictureLoading
{
    public static void LoadThumbnail(this Image image, IAPItem item)
    {
        image.Enabled = false;
        Core.Require<IAPManager>().GetThumbnail(item, (_, sprite) => Show(image, sprite));
    }

    /// <summary>From the content server.</summary>
    public static void LoadImage(this Image image, string path)
    {
        image.Enabled = false;
        Core.Require<CDNManager>().LoadImage(path, (_, sprite) => Show(image, sprite));
    }

    public static void LoadIcon(this Image image, AssetDBEntryAsset item)
    {
        image.Enabled = false;
        Core.Require<ObjectScreenshotterManager>().GetAsyncSprite(item, sprite => Show(image, sprite));
    }

    public static void LoadIcon(this Image image, BaseScreenshotterAsset description, int size)
    {
        image.Enabled = false;
        Core.Require<ObjectScreenshotterManager>().GetAsyncSpriteWithSize(description, size, size, sprite => Show(image, sprite));
    }

    /// <summary>
    /// Without a sprite the image stays hidden, as the loader left it. The sprite is set before
    /// Enabled, so the old picture does not flash up.
    /// </summary>
    private static void Show(Image image, Sprite? sprite)
    {
        if (sprite is not null && image.IsAlive())
        {
            image.Sprite = sprite;
            image.Enabled = true;
        }
    }
}
