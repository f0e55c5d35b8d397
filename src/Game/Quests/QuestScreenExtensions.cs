/*
 * Shared helpers that empty a container, fade a group and put a picture on an image once the
 * screenshotter delivers it.
 */
namespace Bramblemane.Game;

/// <summary>What the screens of quests, talks and harmony all do with their parts.</summary>
internal static class QuestScreenExtensions
{
    private static readonly Injected<ObjectScreenshotterManager> Screenshotter = new();

    public static void ClearChildren(this Transform parent)
    {
        // Copied, since destroying children may change the list being walked.
        foreach (var child in parent.Children.ToArray())
        {
            // Hidden at once, so that an old row does not show beside new ones until its
            // destruction takes effect.
            child.SceneObject.ActiveSelf = false;
            child.SceneObject.Destroy();
        }
    }

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Tweens.Move(group, () => group.Alpha, value => group.Alpha = value, alpha, seconds).Unscaled();

    /// <summary>The image stays empty until the picture has been taken.</summary>
    public static void ShowPictureOf(this Image image, AssetDBEntryAsset item) => Screenshotter.Required.GetAsyncSprite(item, Await(image));

    public static void ShowPictureOf(this Image image, BaseScreenshotterAsset descriptor) => Screenshotter.Required.GetAsyncSprite(descriptor, Await(image));

    private static Action<Sprite?> Await(Image image)
    {
        image.Enabled = false;
        // The picture may arrive after its screen has closed, hence the check; a null sprite
        // leaves the image disabled.
        return sprite =>
        {
            if (image.IsAlive())
            {
                (image.Sprite, image.Enabled) = (sprite, sprite is not null);
            }
        };
    }
}
