/*
 * Shows one window outside the normal flow of the game. Waking makes sure that the managers exist,
 * starting opens the window unless that is left to a button, and the UI manager is handed Fill to
 * put the content in. Fill goes by the runtime type of the window, so which of the fields matter
 * depends on the window chosen, and a type it does not list gets nothing from here.
 */
namespace Bramblemane.Game;

/// <summary>Opens a screen by itself, with something to show, so that it can be looked at.</summary>
[CreationOrder(-1100)]
public sealed class GalleryScreen : Component
{
    public WindowHandle? Window;

    public AssetDBEntryAsset? Item;

    public HorseBreed? Breed;

    /// <summary>A picture on the content server, shown in place of the item's model.</summary>
    public string? Thumbnail;

    /// <summary>Leaves it to a button to open the screen.</summary>
    public bool Waits;

    public LocalizationKey? Title;

    public LocalizationKey? Text;

    /// <summary>The answers of a question.</summary>
    public LocalizationKey[] Answers = [];

    /// <summary>
    /// Needs Window to be set: the start checks that before it calls, a button does not.
    /// </summary>
    public void Open() => Core.Require<UIManager>().OpenWindow(Window!, Fill);

    /// <summary>The managers last for the whole run, so another screen may have brought them already.</summary>
    protected override void OnWake()
    {
        if (Core.Instance is null)
        {
            Assets.Get<Template>("Core").Instantiate();
        }
    }

    protected override void OnStart()
    {
        if (Window is not null && !Waits)
        {
            Open();
        }
    }

    private void Fill(Window window)
    {
        // Keys left unset become empty texts, so the windows below are not handed null.
        var (title, text) = (Title?.Text ?? "", Text?.Text ?? "");
        switch (window)
        {
            case ConfirmationWindow confirmation:
                confirmation.Setup(title, text);
                break;
            case QuestionWindow question:
                var answers = Answers.Select(answer => answer.Text).ToArray();
                // Answers that are not there are passed as null: two keys fill the first two
                // places and leave the third null, and a fourth key is ignored.
                question.Setup(title, text, answers.ElementAtOrDefault(0), answers.ElementAtOrDefault(1), answers.ElementAtOrDefault(2));
                break;
            case TextAndOkButtonWindow notice:
                notice.Setup(title, text);
                break;
            case PickedUpNewItemWindow pickedUp:
                pickedUp.Item = Item;
                break;
            case SpecialItemWindow special:
                special.Image = Core.Require<ObjectScreenshotterManager>().GetSpriteWithSize(Item!, 512, 512);
                break;
            // A breed wins over Item, which is then not read. This guarded case has to stay above
            // the general one for the same window.
            case ItemAndDescriptionWindow details when Breed is not null:
                var horse = HorseScreenshotterAsset.NewEntry(Assets.Get<HorseScreenshotterAsset>("Horse portrait"), Breed);
                details.Title = Breed.HumanName;
                details.Description = Breed.HumanDescription;
                details.Screenshotter = horse;
                details.Tag = Assets.Get<Tag>("Mounts");
                // The button is handed the window's own Close, so no purchase is started from
                // here.
                details.ShowBuyButton(details.Close);
                break;
            case ItemAndDescriptionWindow details:
                details.Title = Item!.HumanName;
                details.Description = Item.HumanDescription;
                details.RenderAsset = Item;
                details.RarityByItem = Item;
                details.Tag = Item.Category;
                if (Thumbnail is not null)
                {
                    details.ThumbnailUrl = Thumbnail;
                }

                break;
            case NamingWindowConfirmation naming:
                // Joins the first entry of both lists instead of drawing by chance.
                naming.Setup($"{HorseNames.Get().Horse1[0]} {HorseNames.Get().Horse2[0]}");
                break;
        }
    }
}
