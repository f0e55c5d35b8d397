namespace Bramblemane.Game;

/// <summary>Fills a list with all drawn icons, or with the portraits of all people, to see that they belong together.</summary>
[OnRectangle]
public sealed class GalleryPictures : Component
{
    /// <summary>Has an image and a label below it.</summary>
    [Required]
    public Template? Cell;

    public bool ShowsPortraits;

    protected override void OnStart()
    {
        foreach (var (name, picture) in ShowsPortraits ? Portraits() : Icons())
        {
            var cell = Cell!.Instantiate(Transform);
            cell.RequireInChildren<Image>().Sprite = picture;
            cell.RequireInChildren<Label>().Text = name;
        }
    }

    private static IEnumerable<(string Name, Sprite? Picture)> Icons() =>
        Assets.AllOf<Icon>().Where(icon => icon.File.Length == 0).Select(icon => (icon.Name, (Sprite?)icon));

    private static IEnumerable<(string Name, Sprite? Picture)> Portraits() => Assets.AllOf<ActorProfile>()
        .Where(actor => actor.Screenshot is ObjectScreenshotterAsset)
        .Select(actor => (actor.FullName, Core.Require<ObjectScreenshotterManager>().GetSprite(actor.Screenshot!)));
}
