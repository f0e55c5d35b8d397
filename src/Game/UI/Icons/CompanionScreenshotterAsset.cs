/*
 * Pictures a companion breed from its display template. The breed is the subject, so descriptions
 * of one breed share a picture of the same size.
 */
namespace Bramblemane.Game;

/// <summary>Takes the picture of a companion.</summary>
public sealed class CompanionScreenshotterAsset : BaseScreenshotterAsset
{
    public CompanionBreed? Entry { get; private set; }

    public override object Subject => Entry ?? base.Subject;

    /// <summary>The same picture of another breed.</summary>
    public static CompanionScreenshotterAsset NewEntry(CompanionScreenshotterAsset descriptor, CompanionBreed breed)
    {
        // A copy keeps size, pose and sprites, and leaves the shared description without this
        // breed.
        var copy = (CompanionScreenshotterAsset)descriptor.MemberwiseClone();
        copy.Entry = breed;
        return copy;
    }

    public override SceneObject? GetTemplate()
    {
        if (Entry?.DisplayTemplate is { } shape)
        {
            return shape.Instantiate();
        }

        Log.OE(this, "Missing Companion Data to screenshot");
        return null;
    }
}
