/*
 * Lets one screen be viewed without the usual start-up. OnWake registers five managers between
 * Create and Build, and OnStart then asks the UIManager for the HUD and the window set on this
 * component, either of which may be left out. The window is opened with Fill as its callback,
 * which chooses by the window's type what to hand over from Item, Title, Text and Answers.
 */
namespace Bramblemane.Game;

/// <summary>Holds what a screen needs to be looked at by itself, and opens it with something to show.</summary>
[CreationOrder(-900)]
public sealed class GalleryLevel : ComponentDependencyInstaller
{
    public WindowHandle? Window;

    public HUDHandle? HUD;

    public HUD.State State;

    public AssetDBEntryAsset? Item;

    public LocalizationKey? Title;

    public LocalizationKey? Text;

    /// <summary>The answers of a question.</summary>
    public LocalizationKey[] Answers = [];

    protected override void OnWake()
    {
        Create();
        Register<LocalizationManager>();
        Register<InputManager>();
        Register<UIManager>();
        Register<ObjectScreenshotterManager>();
        Register<TextureMerger2Manager>();
        Build();
    }

    protected override void OnStart()
    {
        var manager = Core.Get<UIManager>()!;
        if (HUD is not null)
        {
            manager.OpenHUD(HUD, State);
        }

        if (Window is not null)
        {
            manager.OpenWindow(Window, Fill);
        }
    }

    private void Fill(Window window)
    {
        // An unset key becomes an empty text, so the cases below need no null check for either.
        var (title, text) = (Title?.Text ?? "", Text?.Text ?? "");
        switch (window)
        {
            case ConfirmationWindow confirmation:
                confirmation.Setup(title, text);
                break;
            case QuestionWindow question:
                var answers = Answers.Select(answer => answer.Text).ToArray();
                // Missing answers arrive as null and those past the third are dropped: with two
                // keys set, the third argument is null.
                question.Setup(title, text, answers.ElementAtOrDefault(0), answers.ElementAtOrDefault(1), answers.ElementAtOrDefault(2));
                break;
            case TextAndOkButtonWindow notice:
                notice.Setup(title, text);
                break;
            case PickedUpNewItemWindow pickedUp:
                pickedUp.Item = Item;
                break;
            case SpecialItemWindow special:
                // Item must be set for this window and for the details window below, as both use
                // it unchecked.
                special.Image = Core.Get<ObjectScreenshotterManager>()!.GetSpriteWithSize(Item!, 512, 512);
                break;
            case ItemAndDescriptionWindow details:
                details.Title = Item!.HumanName;
                details.Description = Item.HumanDescription;
                details.RenderAsset = Item;
                details.RarityByItem = Item;
                details.Tag = Item.Category;
                break;
            case NamingWindowConfirmation naming:
                naming.Setup(title);
                break;
        }
    }

    /// <summary>
    /// Prefers a component already placed among the children and adds a new one to this object only
    /// when none is found.
    /// </summary>
    private void Register<T>()
        where T : Component, new() => RegisterDependency(SceneObject.GetInChildren<T>() ?? SceneObject.Add<T>());
}
