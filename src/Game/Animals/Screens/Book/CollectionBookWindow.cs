/*
 * Lists what can be collected, one category at a time. SelectCategory turns the player's horses,
 * companions or items into Entry records, queues them and writes the progress text; OnStep then
 * takes entries from the queue and makes a limited number of tiles in each step. An entry carries
 * all that its tile needs, including the tap action that opens the details window. The queue is
 * the only link between the two halves, so it has to be emptied whenever the category changes.
 */
namespace Bramblemane.Game;

/// <summary>Every coat, companion, treat and ingredient there is to find; what the player has not found yet is an outline.</summary>
public sealed class CollectionBookWindow : Window
{
    private const string Unknown = "?";

    /// <summary>The horses alone are hundreds of tiles; this many fill the view.</summary>
    private const int TilesPerStep = 24;

    /// <summary>
    /// Entries of the open category that have no tile yet, in the order in which the tiles will
    /// appear.
    /// </summary>
    private readonly Queue<Entry> _unlisted = [];

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    private ScrollView _scrollRectItems = null!;

    [Authored]
    [Required]
    private Transform _contentItems = null!;

    [Authored]
    [Required]
    private Dictionary<OpenCategory, UIToggleButton> _tabs = [];

    [Authored]
    [Required]
    private Template _templateItem = null!;

    [Authored]
    [Required]
    private Label _progressText = null!;

    [Authored]
    [Required]
    private HorseScreenshotterAsset _horseScreenshotter = null!;

    [Authored]
    [Required]
    private CompanionScreenshotterAsset _companionScreenshotter = null!;

    [Authored]
    [Required]
    [Opens<CollectionBookInfoWindow>]
    private WindowHandle _windowInfo = null!;

    [Authored]
    [Required]
    private Tag _tagTreat = null!;

    [Authored]
    [Required]
    private Tag _tagIngredients = null!;

    [Authored]
    [Required]
    private Tag _tagQuestItems = null!;

    [Authored]
    [Required]
    private Tag _tagEventToken = null!;

    /// <summary>
    /// The highest value holds OnStep back until OnStart has stored the real step.
    /// </summary>
    private long _startStep = long.MaxValue;

    public enum OpenCategory
    {
        /// <summary>
        /// The value of Category before the first selection, so that this selection is not mistaken
        /// for a repeat. It also marks items that belong on no page.
        /// </summary>
        None,
        Horses,
        Treats,
        Ingredients,
        Companions,
    }

    public OpenCategory Category { get; private set; }

    private User User => _userManager.LocalUser;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        foreach (var (category, tab) in _tabs)
        {
            tab.OnValueChanged += _ => SelectCategory(category);
        }

        // Opens on the category of the last newly seen item that belongs to a page, or on the
        // horses if there is none.
        SelectCategory(User.Items.NewSeenItems.Select(CategoryOf).LastOrDefault(category => category != OpenCategory.None, OpenCategory.Horses));
    }

    public void SelectCategory(OpenCategory category)
    {
        // Choosing the open category again must not reset the list and build its tiles anew.
        if (category == Category)
        {
            return;
        }

        Category = category;
        foreach (var (other, tab) in _tabs)
        {
            tab.IsOn = other == category;
        }

        _scrollRectItems.Reset(_contentItems);
        // Entries still waiting from the former category would otherwise turn up as tiles among
        // the new ones.
        _unlisted.Clear();
        var entries = category switch
        {
            OpenCategory.Horses => User.Horses.Befriended.Where(IsBorn).GroupBy(BaseBreedOf).SelectMany(horses => LooksOf(horses.Key, horses)),
            OpenCategory.Companions => Companions(),
            _ => Items(category),
        };
        foreach (var entry in entries)
        {
            _unlisted.Enqueue(entry);
        }

        // Has to be counted before OnStep takes entries away. An entry counts as found if it can
        // be opened and has a name: an unseen item that could be found now opens but reads "?", so
        // it adds only to the total. Three known items, one of that kind and two outlines give "3
        // / 6".
        _progressText.Text = $"{_unlisted.Count(entry => entry.OnTap is not null && entry.Text != Unknown)} / {_unlisted.Count}";
    }

    protected override void OnStart() => _startStep = Clock.Step;

    protected override void OnStep()
    {
        // The step in which the window opens has enough to do.
        if (Clock.Step <= _startStep)
        {
            return;
        }

        // The count is tested before the queue is touched, so no entry is taken out and then lost.
        // Sixty entries need three steps: 24, 24 and 12.
        for (var count = 0; count < TilesPerStep && _unlisted.TryDequeue(out var entry); count++)
        {
            var tile = _templateItem.Instantiate(_contentItems).Require<CollectionBookTile>();
            tile.Setup(entry.Text, entry.ShowPicture, entry.OnTap);
            tile.IsNew = entry.IsNew;
        }
    }

    private bool IsBorn(HorseEntry horse) => _horseManager.GetDevelopmentState(horse) != HorseManager.DevelopmentState.Fetus;

    /// <summary>
    /// Groups a variant under its parent breed, so that all variants share one set of looks. Only
    /// one level is climbed.
    /// </summary>
    private HorseBreed BaseBreedOf(HorseEntry horse)
    {
        var breed = _horseManager.GetBreedBy(horse.HorseModel.BreedId)!;
        return breed.ParentDefinition ?? breed;
    }

    /// <summary>
    /// Yields one entry for each different look that the player owns, then numbered outlines up to
    /// the number of possible looks. That number is the product of the unique templates of the four
    /// parts: 2, 2, 3 and 1 make 12, so with 5 looks owned the outlines are numbered 6 to 12. They
    /// borrow the picture of the first owned horse, which exists because a group is never empty.
    /// </summary>
    private IEnumerable<Entry> LooksOf(HorseBreed breed, IEnumerable<HorseEntry> horses)
    {
        var genes = breed.DNACreator!;
        HorseGeneExpression[] parts = [genes.BodyGeneExpression, genes.EyesGeneExpression, genes.ManeGeneExpression, genes.TailGeneExpression];
        var owned = horses.DistinctBy(horse => new Looks(Look(0, horse), Look(1, horse), Look(2, horse), Look(3, horse))).ToArray();
        var possible = parts.Aggregate(1, (count, part) => count * part.GetUniqueTemplates().Length);
        return owned
            .Select(horse => new Entry(breed.HumanName, PictureOf(horse), _ => Open(window => window.SetupHorse(breed, horse))))
            .Concat(Enumerable.Range(1, possible).Skip(owned.Length).Select(number => new Entry($"{breed.HumanName} {number}", PictureOf(owned[0]))));

        // The part numbers follow the order of the parts array, and the Looks record is filled in
        // that same order.
        Template? Look(int part, HorseEntry horse) => parts[part].GetData(genes.GeneCollection!, horse.HorseModel.HorseDNAPair);

        Action<Image> PictureOf(HorseEntry horse) => image => image.ShowPictureOf(_objectScreenshotterManager.GetCreateCachedBy(_horseScreenshotter, horse));
    }

    private IEnumerable<Entry> Companions()
    {
        // Several pets of one breed make one entry, and pets whose breed is not found are left
        // out.
        var owned = User.Companions.Befriended.Select(pet => _companionManager.GetBreedBy(pet.CompanionModel.BreedId)).OfType<CompanionBreed>().Distinct();
        return owned
            .Select(breed => new Entry(breed.HumanName, PictureOf(breed), _ => Open(window => window.SetupCompanion(breed, isLocked: false))))
            .Concat(_companionManager.Breeds.Except(owned).Select(breed => new Entry(Unknown, PictureOf(breed))));

        Action<Image> PictureOf(CompanionBreed breed) =>
            image => image.ShowPictureOf(_objectScreenshotterManager.GetCreateCachedBy(_companionScreenshotter, breed));
    }

    /// <summary>The new ones first, then the known, those that could be found now, and the rest.</summary>
    private IEnumerable<Entry> Items(OpenCategory category) => _assetDBManager
        .GetManyByFilter(item => CategoryOf(item) == category && (category == OpenCategory.Treats || !item.HasTag(_tagEventToken)))
        .Select(item => EntryOf(item, category))
        .OrderBy(entry => (!entry.IsNew, entry.Text == Unknown, entry.OnTap is null));

    /// <summary>
    /// The name, the tap action and the new mark set here are also what Items sorts by; false sorts
    /// before true, so new entries lead and those that cannot be opened come last.
    /// </summary>
    private Entry EntryOf(AssetDBEntryAsset item, OpenCategory category)
    {
        var status = User.Items.GetItemStatus(item);
        var isKnown = status != ItemStatus.NotSeen;
        // An unseen treat stays closed, whatever its spawn data says; an unseen ingredient opens
        // if it can be found now.
        var canOpen = isKnown || (category != OpenCategory.Treats && CanBeFound(item));
        return new Entry(
            isKnown ? item.HumanName : Unknown,
            image => image.ShowPictureOf(item),
            canOpen ? tile => SelectedItem(item, tile) : null,
            status is ItemStatus.New or ItemStatus.NewSeen);
    }

    /// <summary>
    /// An item without spawn data counts as findable. Otherwise its spawn must be activated and
    /// have a harmony row whose level is reached: for level 3, a player at 3 passes and one at 2
    /// does not.
    /// </summary>
    private bool CanBeFound(AssetDBEntryAsset item) => item.GetComponent<AssetDBSpawnComponent>() is not { } spawn
        || (spawn is { Activated: true, EarliestSpawnPerHarmony: { } row } && User.Harmonies.Level(row.Harmony!) >= row.HarmonyLevel);

    /// <summary>
    /// The quest tag is tested first, so a quest item is on no page even if its inventory category
    /// is a treat or an ingredient.
    /// </summary>
    private OpenCategory CategoryOf(AssetDBEntryAsset item) =>
        item.HasTag(_tagQuestItems) || item.GetComponent<AssetDBInventoryComponent>()?.Category is not { } category ? OpenCategory.None
        : category.Is(_tagTreat) ? OpenCategory.Treats
        : category.Is(_tagIngredients) ? OpenCategory.Ingredients
        : OpenCategory.None;

    private void SelectedItem(AssetDBEntryAsset item, CollectionBookTile tile)
    {
        User.Items.ClearNewSeenItem(item);
        // The tile is not rebuilt when the item's state changes, so its mark is taken off by hand.
        tile.IsNew = false;
        Open(window => window.SetupAsset(item));
    }

    private void Open(Action<CollectionBookInfoWindow> setup) => _uiManager.OpenWindow(_windowInfo, setup);

    /// <summary>
    /// A record, because DistinctBy in LooksOf needs two horses with the same four templates to
    /// compare as equal.
    /// </summary>
    private sealed record Looks(Template? Body, Template? Eyes, Template? Mane, Template? Tail);

    /// <summary>
    /// Without OnTap the tile becomes an outline and is left out of the found count.
    /// </summary>
    private sealed record Entry(string Text, Action<Image> ShowPicture, Action<CollectionBookTile>? OnTap = null, bool IsNew = false);
}
