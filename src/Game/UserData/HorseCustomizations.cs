/*
 * Keeps what each horse wears and decides which slots a horse has. The saved data holds the same
 * slots for every horse; GetHorseSlotMap picks those that suit the species and pairs each with its
 * tag, and slots are read and written through that map. Constructing the view first clears out
 * entries of horses that are gone and ids that no longer lead to an item. The controller then
 * fills or empties slots, marks the save as changed, updates the displays it is given and raises
 * an event. It also listens to HorsesController, to drop the data of a horse that leaves.
 */
namespace Bramblemane.Game;

/// <summary>What each horse wears, by the id of the horse. Horses that never wore anything are not in it.</summary>
public sealed class HorseCustomizationModel
{
    public HorseCustomizationDictionary PerHorse = [];
}

public sealed class HorseCustomizationDictionary : SerializableDictionary<int, HorseCustomizationData>;

public sealed class HorseCustomizationData
{
    public HorseCustomizationSlot HeadTop = new();
    public HorseCustomizationSlot HeadLeftSide = new();
    public HorseCustomizationSlot HeadRightSide = new();
    public HorseCustomizationSlot TailRoot = new();
    public HorseCustomizationSlot ManeDecor = new();
    public HorseCustomizationSlot Hooves = new();
    public HorseCustomizationSlot Mouth = new();
    public HorseCustomizationSlot TailDecor = new();
}

/// <summary>A place on a horse; empty without an id.</summary>
public sealed class HorseCustomizationSlot
{
    [IdOf(typeof(AssetDBEntryAsset))]
    public string Id = "";
}

public class HorseCustomizationView
{
    /// <summary>
    /// Ties each tag to its field in the saved data. A slot without a row here never appears in
    /// GetHorseSlotMap, so it could be neither filled nor found. The order counts where a search
    /// takes the first or last match.
    /// </summary>
    private static readonly (TagType Part, Func<HorseCustomizationData, HorseCustomizationSlot> Slot)[] HorseParts =
    [
        (TagType.HORSEITEMS___HORSEHEADTOP, data => data.HeadTop),
        (TagType.HORSEITEMS___HORSEHEADLEFTSIDE, data => data.HeadLeftSide),
        (TagType.HORSEITEMS___HORSEHEADRIGHTSIDE, data => data.HeadRightSide),
        (TagType.HORSEITEMS___HORSETAILROOT, data => data.TailRoot),
        (TagType.HORSEITEMS___HORSEMANEDECOR, data => data.ManeDecor),
        (TagType.HORSEITEMS___HORSEHOOVES, data => data.Hooves),
        (TagType.HORSEITEMS___HORSEMOUTH, data => data.Mouth),
        (TagType.HORSEITEMS___TAILDECOR, data => data.TailDecor),
    ];

    /// <summary>
    /// Alpacas have only the tail root and the mane. Static fields are set in the order they are
    /// written, so this one must stay below HorseParts; above it, HorseParts would still be null
    /// here.
    /// </summary>
    private static readonly (TagType Part, Func<HorseCustomizationData, HorseCustomizationSlot> Slot)[] AlpacaParts =
        [.. HorseParts.Where(part => part.Part is TagType.HORSEITEMS___HORSETAILROOT or TagType.HORSEITEMS___HORSEMANEDECOR)];

    private readonly HorsesView _horses;

    [Inject]
    private AssetDBManager _assetManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    protected HorseCustomizationView(HorseCustomizationModel model, HorsesView horses)
    {
        // Has to come first, because the clean-up below already uses the injected managers, partly
        // through GetHorseSlotMap, which also needs Model to be set.
        this.Inject();
        Model = model;
        _horses = horses;
        // ToArray completes the search before the first removal, so the dictionary does not change
        // while its keys are being walked.
        foreach (var id in model.PerHorse.Keys.Where(id => horses.GetHorseBy(id) is null).ToArray())
        {
            model.PerHorse.Remove(id);
        }

        // Looks only at slots that the horse's species has; whatever an alpaca's data holds in
        // other slots stays as it is.
        foreach (var slot in horses.Befriended.SelectMany(GetHorseSlotMap).Select(part => part.Value).Where(slot => _assetManager.GetById(slot.Id) is null))
        {
            slot.Id = "";
        }
    }

    protected HorseCustomizationModel Model { get; }

    /// <summary>The places of a horse, which depend on its kind, and what is in them. Empty for a horse that never wore anything.</summary>
    public IEnumerable<KeyValuePair<Tag, HorseCustomizationSlot>> GetHorseSlotMap(HorseEntry horse)
    {
        if (!Model.PerHorse.TryGetValue(horse.Id, out var data))
        {
            return [];
        }

        // A breed that is not found gives null here, which is not Alpaca, so the horse gets the
        // full set of slots.
        var isAlpaca = _horseManager.GetBreedBy(horse.HorseModel.BreedId)?.SpeciesType == SpeciesType.Alpaca;
        // The pairs hold the model's own slot objects, not copies; setting the Id of one is how
        // the controller changes the save.
        return (isAlpaca ? AlpacaParts : HorseParts).Select(part => KeyValuePair.Create(_databaseManager.Tags.GetTag(part.Part), part.Slot(data)));
    }

    /// <summary>
    /// Stays true after everything has been taken off, because clearing empties the slots and keeps
    /// the entry.
    /// </summary>
    public bool HasCustomizations(HorseEntry horse) => Model.PerHorse.ContainsKey(horse.Id);

    /// <summary>The ids of everything it wears.</summary>
    public IReadOnlyList<string> GetItemsOnHorse(HorseEntry horse) => [.. Worn(horse).Select(part => part.Value.Id)];

    /// <summary>
    /// Wants exactly this tag, while GetAssetOnBodyPart also accepts slots whose tag belongs to the
    /// given one.
    /// </summary>
    public AssetDBEntryAsset? GetCustomization(HorseEntry horse, Tag bodyPart) => _assetManager.GetById(Slot(horse, bodyPart)?.Id ?? "");

    public bool HaveCustomizationApplied(HorseEntry horse, AssetDBEntryAsset item) => NumAssetsOnHorse(item, horse) > 0;

    /// <summary>What it wears there or in a place that belongs to there.</summary>
    public AssetDBEntryAsset? GetAssetOnBodyPart(Tag bodyPart, HorseEntry horse) =>
        _assetManager.GetById(Worn(horse).LastOrDefault(part => part.Key.Is(bodyPart)).Value?.Id ?? "");

    /// <summary>Without a body part, anywhere on the horse.</summary>
    public bool IsAssetUsedByHorse(AssetDBEntryAsset item, HorseEntry horse, Tag? bodyPart = null) =>
        Worn(horse).Any(part => part.Value.Id == item.Id && (bodyPart is null || part.Key.Is(bodyPart)));

    public int NumAssetsOnHorse(AssetDBEntryAsset item, HorseEntry horse) => Worn(horse).Count(part => part.Value.Id == item.Id);

    /// <summary>How many copies the whole herd wears.</summary>
    public int NumItemsUsed(AssetDBEntryAsset item) => _horses.Befriended.Sum(horse => NumAssetsOnHorse(item, horse));

    /// <summary>
    /// A horse that wears the item twice is listed once; NumItemsUsed counts both copies.
    /// </summary>
    public IReadOnlyList<int> GetHorsesWithItem(AssetDBEntryAsset item, HorseEntry? excludeHorse = null) =>
        [.. _horses.Befriended.Where(horse => horse != excludeHorse && HaveCustomizationApplied(horse, item)).Select(horse => horse.Id)];

    /// <summary>
    /// The pair is a struct, so without a match FirstOrDefault gives one with a null Value, and the
    /// result is null.
    /// </summary>
    protected HorseCustomizationSlot? Slot(HorseEntry horse, Tag bodyPart) => GetHorseSlotMap(horse).FirstOrDefault(part => part.Key == bodyPart).Value;

    protected IEnumerable<KeyValuePair<Tag, HorseCustomizationSlot>> Worn(HorseEntry horse) => GetHorseSlotMap(horse).Where(part => part.Value.Id.Length > 0);
}

/// <summary>Dresses horses. A horse shown in the world or in a preview is dressed along when it is given.</summary>
public sealed class HorseCustomizationController : HorseCustomizationView
{
    private readonly DataMonitor _monitor;
    private readonly Injected<AssetDBManager> _assetManager = new();

    public HorseCustomizationController(HorseCustomizationModel model, DataMonitor monitor, HorsesController horses)
        : base(model, horses)
    {
        _monitor = monitor;
        horses.InternalOnHorsesChanged += InternalOnHorsesChanged;
    }

    /// <summary>False when the horse has no such place, or the item is nothing for horses.</summary>
    public bool SetCustomization(
        AssetDBEntryAsset item,
        Tag slotCategory,
        HorseEntry horseEntry,
        SceneObject? horse,
        HorseCustomization? applyToHorse = null,
        HorseCustomization? applyToHorse2 = null)
    {
        if (item.GetComponent<AssetDBHorseCustomizationComponent>() is null)
        {
            Log.OE(item, "Item", item.HumanName, "does not have component", nameof(AssetDBHorseCustomizationComponent));
            return false;
        }

        // The entry must exist before Slot is asked, since the map of a horse without one is
        // empty. It stays even if the slot turns out not to exist, so it is reported as a change
        // of its own.
        if (Model.PerHorse.TryAdd(horseEntry.Id, new HorseCustomizationData()))
        {
            _monitor.SetChanged();
        }

        // This is the case for a head tag on an alpaca, for example.
        if (Slot(horseEntry, slotCategory) is not { } slot)
        {
            return false;
        }

        // An item that was in the slot is overwritten, and only the event for the new one is
        // raised.
        slot.Id = item.Id;
        _monitor.SetChanged();
        applyToHorse?.SetItem(item, slotCategory);
        applyToHorse2?.SetItem(item, slotCategory);
        EventManager<Animal.ChangedCustomizationEvent>.Invoke(new(horse, item, slotCategory));
        return true;
    }

    /// <summary>False when the horse has no such place; an empty one is fine.</summary>
    public bool ClearCustomization(
        Tag bodyPart, HorseEntry horse, HorseCustomization? applyToHorse = null, HorseCustomization? applyToHorse2 = null)
    {
        if (Slot(horse, bodyPart) is not { } slot)
        {
            return false;
        }

        // Read before the id is emptied, because the event below has to name the item. It is null
        // when the slot holds no known item; then the displays are still cleared, but no event is
        // raised.
        var item = _assetManager.Required.GetById(slot.Id);
        slot.Id = "";
        applyToHorse?.ClearTag(bodyPart);
        applyToHorse2?.ClearTag(bodyPart);
        _monitor.SetChanged();
        if (item is not null)
        {
            EventManager<Animal.ChangedCustomizationEvent>.Invoke(
                new(applyToHorse?.SceneObject, item, bodyPart) { Type = Animal.ChangedCustomizationEvent.ChangeType.Removed });
        }

        return true;
    }

    /// <summary>Takes one copy of the item off.</summary>
    public bool ClearFirstFoundBodyPart(HorseEntry horse, AssetDBEntryAsset asset) =>
        Worn(horse).FirstOrDefault(part => part.Value.Id == asset.Id).Key is { } bodyPart && ClearCustomization(bodyPart, horse);

    public void ClearAllCustomizations(HorseEntry horse, HorseCustomization? applyToHorse = null, HorseCustomization? applyToHorse2 = null)
    {
        // Walks empty slots too, so the displays are cleared at every place the horse has.
        // Clearing changes only ids within slots, so the map can be walked meanwhile.
        foreach (var (bodyPart, _) in GetHorseSlotMap(horse))
        {
            ClearCustomization(bodyPart, horse, applyToHorse, applyToHorse2);
        }
    }

    /// <summary>Puts everything that the horse wears on the one that shows it.</summary>
    public void ApplyCustomizations(HorseCustomization display, HorseEntry horse)
    {
        foreach (var (bodyPart, slot) in Worn(horse))
        {
            // Relies on the constructor having emptied unknown ids and on SetCustomization storing
            // only ids of items it was handed.
            display.SetItem(_assetManager.Required.GetById(slot.Id)!, bodyPart);
        }
    }

    private void InternalOnHorsesChanged(bool added, HorseEntry horse)
    {
        // An arriving horse needs nothing, as its entry is made when it is first dressed. Remove
        // is false for a horse without an entry, and then the save is not marked.
        if (!added && Model.PerHorse.Remove(horse.Id))
        {
            _monitor.SetChanged();
        }
    }
}
