namespace Bramblemane.Game;

/// <summary>Takes the picture of one of the player's horses, or of any horse of a breed.</summary>
public class HorseScreenshotterAsset : BaseScreenshotterAsset
{
    private static readonly Injected<HorseFactoryManager> HorseFactoryManager = new();
    private static readonly Injected<HorseManager> HorseManager = new();
    private static readonly Injected<UserManager> UserManager = new();

    public HorseBreed? Breed;

    private HorseDataInstance? _example;

    public virtual HorseEntry? Entry { get; private set; }

    /// <summary>A horse that has grown or changed its tack needs a new picture.</summary>
    public override object Subject => Entry is { } entry
        ? (entry, HorseManager.Required.IsFoal(entry), string.Join(',', Owner.HorseCustomization.GetHorseSlotMap(entry).Select(slot => slot.Value.Id)))
        : (object?)_example ?? Breed ?? base.Subject;

    protected static User Owner => UserManager.Required.LocalUser;

    protected virtual string MissingMessage => "Missing Horse Data or breed to screenshot";

    /// <summary>The same picture of another horse.</summary>
    public static HorseScreenshotterAsset NewEntry(HorseScreenshotterAsset descriptor, HorseEntry entry)
    {
        var copy = (HorseScreenshotterAsset)descriptor.MemberwiseClone();
        copy.Entry = entry;
        return copy;
    }

    public static HorseScreenshotterAsset NewEntry(HorseScreenshotterAsset descriptor, HorseBreed breed)
    {
        var copy = (HorseScreenshotterAsset)descriptor.MemberwiseClone();
        (copy.Entry, copy.Breed) = (null, breed);
        return copy;
    }

    /// <summary>For nobody's horse that has to look the same wherever it is shown.</summary>
    public static HorseScreenshotterAsset NewEntry(HorseScreenshotterAsset descriptor, HorseDataInstance example)
    {
        var copy = NewEntry(descriptor, example.Breed);
        copy._example = example;
        return copy;
    }

    public override SceneObject? GetTemplate()
    {
        if (HorseFactoryManager.Get is not { } factory)
        {
            Log.OE(this, "Horses can only be photographed in an area");
            return null;
        }

        if ((Entry is { } entry ? HorseManager.Required.GenerateHorseDataInstance(entry) : _example) is { } instance)
        {
            return factory.CreateDisplayHorse(instance, Vector3.Zero, Quaternion.Identity, null);
        }

        if (Breed is not null)
        {
            return factory.CreateDisplayHorseByBreed(Breed, Vector3.Zero, Quaternion.Identity, null);
        }

        Log.OE(this, MissingMessage);
        return null;
    }
}

/// <summary>Takes the picture of the horse that the player rides at the moment.</summary>
public sealed class ActiveHorseScreenShotterAsset : HorseScreenshotterAsset
{
    public override HorseEntry? Entry => Owner.Horses.Active;

    protected override string MissingMessage => "Missing Active Horse Data to screenshot";
}
