namespace Bramblemane.Game;

/// <summary>Takes the picture of something that is worn, together with what it needs to be recognised: hair on a head.</summary>
public sealed class ClothesScreenshotterAsset : BaseScreenshotterAsset
{
    private const string HairAttachment = "Head/Hair Attachment";

    [Required]
    public Template Template = null!;

    public Template[] LinkedTemplates = [];

    /// <summary>The bones that all of it hangs on.</summary>
    [Required]
    public Template Skeleton = null!;

    public AssignSlot Slot;

    public enum AssignSlot
    {
        None,
        Hair,
    }

    public override SceneObject? GetTemplate()
    {
        if (Skeleton is null || Template is null)
        {
            return null;
        }

        var skeleton = Skeleton.Instantiate();
        var parent = FindParent(skeleton) ?? skeleton.Transform;
        foreach (var piece in LinkedTemplates.Prepend(Template))
        {
            piece.Instantiate(parent);
        }

        skeleton.Get<Animator>()?.Update(0);
        return skeleton;
    }

    protected override void Check(ContentCheck check) =>
        check.Require(Skeleton is null || FindParent(Skeleton.Pattern) is not null, nameof(Skeleton), "Hair attachment could not be found.");

    private Transform? FindParent(SceneObject skeleton) => Slot == AssignSlot.Hair ? skeleton.Transform.Find(HairAttachment) : skeleton.Transform;
}
