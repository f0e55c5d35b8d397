/*
 * Goes through the screens of the herd, the tack and the book, and checks that they agree with
 * what the player owns. Each test puts horses, companions or items straight into the player's
 * belongings, then opens the screens by their buttons and reads cards, tiles and labels. Where a
 * new horse has to be announced, the event is raised by hand for a horse that was added quietly.
 * Dismissing a window returns to the one below, so the chains of calls depend on which windows are
 * open.
 */
using static Bramblemane.Game.Tests.Herding;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Shopping;

namespace Bramblemane.Game.Tests;

public sealed class HerdScreenTests
{
    [Fact]
    public void Horses_are_sorted_renamed_ridden_and_released()
    {
        using var run = Arrive();
        var first = Owner.Horses.Active!;
        Owner.Horses.SetName(first, "Moss");
        var (zed, ash) = (AddHorse("Zed", "Mutterwood Pinto", friendship: 3), AddHorse("Ash", "Hum Alpaca"));
        run.Step(30).Picture("hud").Open(LocalizationEnum.MENU_HERD).Picture("herd");
        // Zed leads although its name comes last, so the list does not open in order of name; it
        // is the horse that was given friendship 3.
        Assert.Equal("Zed", Cards()[0]);

        run.Open(LocalizationEnum.HERD_HORSES).Open("Moss");
        // Moss is the active horse, which can be neither chosen for a ride nor let go.
        Assert.Equal((false, false), (CanTap(LocalizationEnum.HERD_RIDE), CanTap(LocalizationEnum.HERD_RELEASE)));
        // The first Dismiss leaves the naming without taking a name, the second leaves the horse's
        // page. Moss therefore keeps its name in the list below.
        run.Open(LocalizationEnum.HERD_RENAME).Dismiss().Dismiss();
        Assert.Equal(["Ash", "Moss", "Zed"], Cards());

        List<int> released = [];
        // The id is fetched while Ash is still in the herd, to be compared with the one the event
        // carries after the release.
        Owner.Animals.TryGetAnimalId(ash, out var ashId);
        Rider.Listen<Animal.DeletedEvent>(deleted => released.Add(deleted.AnimalId));
        using var ears = new Ears("AnimalDeleted OnEvent");
        // Ash also gets a body in the world, to show that a release removes that along with the
        // entry.
        var copy = Place(Herd.GenerateHorseDataInstance(ash), 3, 3);
        run.Open("Ash").Open(LocalizationEnum.HERD_RELEASE).Picture("release").DoubleClick("let go");
        Assert.Equal(["Moss", "Zed"], Cards());
        // Let go was clicked twice, so a single event shows that the second click released nothing
        // more.
        Assert.Equal((ashId, false), (Assert.Single(released), copy.IsAlive()));
        Assert.Empty(ears.Unheard);

        run.Open("Zed").Picture("horse").Open(LocalizationEnum.HERD_RENAME).TakeTheName().Open(LocalizationEnum.HERD_RIDE);
        Assert.NotEqual("Zed", zed.Name);
        Assert.Equal((zed, 0), (OwnHorse.HorseData.Data!.Entry, Screens.NumWindowsOpen));
        // Riding Zed must take the horse ridden before out of the world, though it stays in the
        // herd.
        Assert.Empty(HorseFactoryManager.FindInWorld(first));
    }

    [Fact]
    public void The_first_horse_of_a_breed_brings_a_note_whose_treats_stand_in_its_window()
    {
        using var run = Arrive();
        var pinto = Place(Herd.GenerateHorseDataInstance(AddHorse("Zed", "Mutterwood Pinto", friendship: 3)), 3, 3);
        // A note on another breed is owned as well, so the window has to choose by the breed of
        // the horse it shows.
        Owner.Items.AddItem(Wilderness.Item("Note: Tidings Pony"));
        EventManager<Animal.AddedEvent>.Invoke(new(pinto.SceneObject));
        // The same horse is announced a second time, which must not bring a second note.
        EventManager<Animal.AddedEvent>.Invoke(new(pinto.SceneObject));
        Assert.Equal(1, Owner.Items.NumberOfItem(Wilderness.Item("Note: Mutterwood Pinto")));

        run.Step(30).Open(LocalizationEnum.MENU_HERD).Open("Zed").Picture("tastes");
        // All the window's texts are joined, so a treat is found whichever label names it.
        var told = string.Concat(SceneLoader.FindAll<CollectionInfoWindowMount>().Single().SceneObject.GetAllInChildren<Label>().Select(label => label.Text));
        Assert.Contains(Wilderness.Item("Hazelnut").HumanName, told);
        Assert.DoesNotContain(Wilderness.Item("Beet biscuit").HumanName, told);
    }

    [Fact]
    public void A_companion_comes_along_and_goes_home()
    {
        using var run = Arrive();
        var pets = Core.Get<CompanionManager>()!;
        var pet = pets.AddCompanion(pets.Breeds[0], "Pip", AnimalSourceType.Befriended);
        run.Open(LocalizationEnum.MENU_HERD).Open(LocalizationEnum.HERD_COMPANIONS).Picture("companions").Open("Pip").Picture("companion");
        run.Open(LocalizationEnum.HERD_TAKE_ALONG);
        // The player's choice and the companion in the world have to change together, here and
        // when it is sent home.
        Assert.Equal((pet, true), (Owner.Companions.Active, GameLevel.Instance!.ActiveCompanion.IsAlive()));
        run.Open(LocalizationEnum.MENU_HERD).Open("Pip").Open(LocalizationEnum.HERD_SEND_HOME);
        Assert.Equal((null, false), (Owner.Companions.Active, GameLevel.Instance.ActiveCompanion.IsAlive()));
    }

    [Fact]
    public void The_sign_of_a_new_horse_leads_on_to_the_horses_where_companions_were_looked_at_last()
    {
        using var run = Arrive();
        var pinto = Place(Herd.GenerateHorseDataInstance(AddHorse("Zed", "Mutterwood Pinto", friendship: 3)), 3, 3);
        // This leaves the companions' tab as the last one looked at, and the screen has to open
        // there again further down.
        run.Open(LocalizationEnum.MENU_HERD).Open(LocalizationEnum.HERD_COMPANIONS);
        Assert.False(IsSignShown());
        run.Dismiss();
        // Raised while the screen is closed, so the sign has to be remembered until it opens.
        // Looking at the horses then clears it.
        EventManager<Animal.AddedEvent>.Invoke(new(pinto.SceneObject));
        run.Open(LocalizationEnum.MENU_HERD).Picture("new horse");
        Assert.True(IsSignShown());
        run.Open(LocalizationEnum.HERD_HORSES);
        Assert.False(IsSignShown());

        static bool IsSignShown() => SceneLoader.FindAll<HorseCollectionMenu>().Single().Transform.Find("horse tab/new")!.SceneObject.ActiveSelf;
    }

    [Fact]
    public void Without_a_horse_the_screens_are_empty_and_a_place_is_offered_for_gems()
    {
        using var run = Arrive();
        // The horse in the world and its entry are removed separately, so that neither is left for
        // a screen to show.
        OwnHorse.SceneObject.Destroy();
        Owner.Horses.Remove(Owner.Horses.Active!);
        run.Open(LocalizationEnum.HUD_BOOK);
        Assert.Empty(SceneLoader.FindAll<CollectionBookTile>());
        run.Dismiss().Open(LocalizationEnum.HUD_MENU).Open(LocalizationEnum.MENU_TACK);
        Assert.True(Says(LocalizationEnum.TACK_NO_HORSE));

        run.Open(LocalizationEnum.MENU_HERD).Open("buy a place");
        // Without enough gems the button leads to the shop for currency; after the gems are added,
        // the same button offers to take them.
        Assert.NotNull(Shown<IAPBuyWindowCurrency>());
        Owner.Currency.UpdateHard(30);
        run.Dismiss().Open("buy a place");
        Assert.True(Widget.FindPlace("pay gems") is not null);
    }

    [Fact]
    public void The_book_shows_each_coat_once_and_the_missing_ones_as_outlines()
    {
        using var run = Arrive();
        var pinto = AddHorse("Patch", "Mutterwood Pinto");
        // Twin shares Patch's model and so its coat. The book must show that coat in one filled
        // tile, and the breed's next tile, numbered 2, as an outline.
        Owner.Horses.Add(pinto.HorseModel, "Twin", isNew: false, AnimalSourceType.Befriended);
        run.Open(LocalizationEnum.HUD_BOOK).Open(LocalizationEnum.HERD_HORSES).Picture("book");
        var breed = Assets.Get<HorseBreed>("Mutterwood Pinto").HumanName;
        var pintos = Tiles().Where(tile => tile.Text.StartsWith(breed, StringComparison.Ordinal)).ToArray();
        Assert.Equal([(breed, false), ($"{breed} 2", true)], pintos[..2].Select(tile => (tile.Text, tile.IsSilhouette)));

        run.Dismiss();
        Owner.Items.AddItem(Item("Carrot"));
        // An item with this status still counts as new in the book. It becomes Seen once its page
        // has been opened, and the tile then loses its mark.
        Owner.Items.SetItemStatus(Item("Carrot").Id, ItemStatus.NewSeen);
        run.Open(LocalizationEnum.HUD_BOOK).Picture("book treats");
        // The carrot is owned and stands first, while a treat still missing closes the list as an
        // outline.
        Assert.Equal((Item("Carrot").HumanName, true, true), (Tiles()[0].Text, Tiles()[0].IsNew, Tiles()[^1].IsSilhouette));
        run.Choose("Carrot").Picture("book page").Dismiss();
        Assert.Equal((ItemStatus.Seen, false), (Owner.Items.GetItemStatus(Item("Carrot")), Tiles()[0].IsNew));
        run.Open(LocalizationEnum.BOOK_INGREDIENTS).Open("?");
        Assert.True(Says(LocalizationEnum.BOOK_LOCKED_ITEM));

        // The tiles are collected again at each call, so every check reads the book as it is after
        // the last step.
        static CollectionBookTile[] Tiles() => [.. Shown<CollectionBookWindow>().SceneObject.GetAllInChildren<CollectionBookTile>()];
    }
}
