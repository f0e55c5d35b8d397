namespace Bramblemane.Game;

/// <summary>What the rider is made of and wears, and what was worn before an outfit took the place.</summary>
public sealed class CustomizationModel
{
    public CustomizationSlot Body = new();
    public CustomizationSlot Hat = new();
    public CustomizationSlot Pet = new();
    public CustomizationSlot Hair = new();
    public CustomizationSlot Head = new();
    public CustomizationSlot Eyes = new();
    public CustomizationSlot Shirt = new();
    public CustomizationSlot Pants = new();
    public CustomizationSlot Shoes = new();
    public CustomizationSlot Gloves = new();
    public CustomizationSlot Back = new();
    public CustomizationSlot Glasses = new();

    // Spelt as in every save there is.
    public CustomizationSlot PrevoiusBody = new();
    public CustomizationSlot PrevoiusHat = new();
    public CustomizationSlot PrevoiusPet = new();
    public CustomizationSlot PrevoiusHair = new();
    public CustomizationSlot PrevoiusHead = new();
    public CustomizationSlot PrevoiusEyes = new();
    public CustomizationSlot PrevoiusShirt = new();
    public CustomizationSlot PrevoiusPants = new();
    public CustomizationSlot PrevoiusShoes = new();
    public CustomizationSlot PrevoiusGloves = new();
    public CustomizationSlot PrevoiusBack = new();
    public CustomizationSlot PrevoiusGlasses = new();
}

/// <summary>A place on the rider; empty without an id.</summary>
public sealed class CustomizationSlot
{
    [IdOf(typeof(AssetDBEntryAsset))]
    public string Id = "";
}

public class CustomizationView
{
    private static readonly HashSet<TagType> MayBeEmpty =
    [
        TagType.CLOTHES___HAT, TagType.CLOTHES___SHOES, TagType.CLOTHES___GLOVES, TagType.CLOTHES___BACK, TagType.CLOTHES___GLASSES, TagType.PET,
    ];

    [Inject]
    private AssetDBManager _assetManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    protected CustomizationView(CustomizationModel model, CustomizationModel firstOutfit)
    {
        this.Inject();
        Place[] places =
        [
            new(TagType.BODYPARTS___BODY, model.Body, model.PrevoiusBody, firstOutfit.Body),
            new(TagType.BODYPARTS___HEAD, model.Head, model.PrevoiusHead, firstOutfit.Head),
            new(TagType.BODYPARTS___EYES, model.Eyes, model.PrevoiusEyes, firstOutfit.Eyes),
            new(TagType.CLOTHES___HAT, model.Hat, model.PrevoiusHat, firstOutfit.Hat),
            new(TagType.CLOTHES___SHIRT, model.Shirt, model.PrevoiusShirt, firstOutfit.Shirt),
            new(TagType.CLOTHES___PANTS, model.Pants, model.PrevoiusPants, firstOutfit.Pants),
            new(TagType.CLOTHES___SHOES, model.Shoes, model.PrevoiusShoes, firstOutfit.Shoes),
            new(TagType.CLOTHES___GLOVES, model.Gloves, model.PrevoiusGloves, firstOutfit.Gloves),
            new(TagType.CLOTHES___BACK, model.Back, model.PrevoiusBack, firstOutfit.Back),
            new(TagType.CLOTHES___GLASSES, model.Glasses, model.PrevoiusGlasses, firstOutfit.Glasses),
            new(TagType.PET, model.Pet, model.PrevoiusPet, firstOutfit.Pet),
            new(TagType.HAIR, model.Hair, model.PrevoiusHair, firstOutfit.Hair),
        ];
        Places = places.ToDictionary(place => _databaseManager.Tags.GetTag(place.Part));
        foreach (var slot in places.SelectMany(place => new[] { place.Slot, place.Previous }).Where(slot => Item(slot) is null))
        {
            slot.Id = "";
        }

        // The game may have lost a face or a shirt since, and nobody goes without.
        foreach (var place in places.Where(place => place.Slot.Id.Length == 0 && !MayBeEmpty.Contains(place.Part)))
        {
            place.Slot.Id = place.First.Id;
        }
    }

    /// <summary>Every place of the rider and what is in it.</summary>
    public IReadOnlyDictionary<Tag, AssetDBEntryAsset?> Matrix => Places.ToDictionary(place => place.Key, place => Item(place.Value.Slot));

    protected Dictionary<Tag, Place> Places { get; }

    /// <summary>A head can only be exchanged, not taken off.</summary>
    public bool CanUnsetCustomization(Tag bodyPart) => Places.TryGetValue(bodyPart, out var place) && MayBeEmpty.Contains(place.Part);

    public bool HaveCustomizationApplied(AssetDBEntryAsset item) => Places.Values.Any(place => place.Slot.Id == item.Id);

    public bool HaveCustomizationApplied(Tag bodyPart) => GetCustomization(bodyPart) is not null;

    public bool HaveCustomizationAppliedWithTag(Tag tag) => Places.Values.Any(place => Item(place.Slot)?.HasTag(tag) == true);

    public AssetDBEntryAsset? GetCustomization(Tag bodyPart) => Places.TryGetValue(bodyPart, out var place) ? Item(place.Slot) : null;

    public Tag? GetHairStyle() => HairTag(TagType.HAIR___HAIRSTYLE);

    public Tag? GetHairColor() => HairTag(TagType.HAIR___HAIRCOLOR);

    protected AssetDBEntryAsset? Item(CustomizationSlot slot) => slot.Id.Length == 0 ? null : _assetManager.GetById(slot.Id);

    private Tag? HairTag(TagType kind)
    {
        var tags = _databaseManager.Tags;
        return GetCustomization(tags.GetTag(TagType.HAIR))?.GetChildTagOf(tags.GetTag(kind));
    }

    /// <summary>A place on the rider with what is there, what was there before an outfit came, and what a new player has there.</summary>
    protected sealed record Place(TagType Part, CustomizationSlot Slot, CustomizationSlot Previous, CustomizationSlot First);
}

/// <summary>Dresses the rider. Riders shown in the world or in a preview are dressed along when they are given.</summary>
public sealed class CustomizationController(CustomizationModel model, CustomizationModel firstOutfit, DataMonitor monitor) : CustomizationView(model, firstOutfit)
{
    /// <summary>
    /// An outfit puts on what is linked to it. What it displaces is remembered, place by place, and comes back when the
    /// outfit gives way. False when nothing changed.
    /// </summary>
    public bool SetCustomization(
        AssetDBEntryAsset item, PlayerCustomization? applyToPlayer = null, PlayerCustomization? applyToPlayer2 = null, bool ignoreLinked = false)
    {
        if (item.GetComponent<AssetDBCustomizationComponent>() is not { } customizable)
        {
            Log.OE(item, "Item", item.HumanName, "does not have component", nameof(AssetDBCustomizationComponent));
            return false;
        }

        if (customizable.SlotCategory is not { } category || !Places.TryGetValue(category, out var place) || place.Slot.Id == item.Id)
        {
            return false;
        }

        if (!ignoreLinked)
        {
            foreach (var linked in Item(place.Slot)?.GetComponent<AssetDBCustomizationComponent>()?.LinkedItems ?? [])
            {
                TakeBack(linked, applyToPlayer, applyToPlayer2);
            }

            foreach (var linked in customizable.LinkedItems)
            {
                BringAlong(linked, applyToPlayer, applyToPlayer2);
            }
        }

        place.Slot.Id = item.Id;
        monitor.SetChanged();
        applyToPlayer?.SetItem(item, ignoreLinkedItems: false);
        applyToPlayer2?.SetItem(item, ignoreLinkedItems: false);
        EventManager<Player.ChangedCustomizationEvent>.Invoke(new(item, category));
        return true;
    }

    /// <summary>False when there is nothing to take off.</summary>
    public bool ClearCustomization(Tag bodyPart, PlayerCustomization? applyToPlayer = null, PlayerCustomization? applyToPlayer2 = null)
    {
        if (GetCustomization(bodyPart) is not { } item)
        {
            return false;
        }

        Places[bodyPart].Slot.Id = "";
        monitor.SetChanged();
        applyToPlayer?.ClearTag(bodyPart);
        applyToPlayer2?.ClearTag(bodyPart);
        EventManager<Player.ChangedCustomizationEvent>.Invoke(
            new(item, bodyPart) { Type = Player.ChangedCustomizationEvent.ChangeType.Removed });
        return true;
    }

    /// <summary>Puts everything that the rider wears on the one that shows it.</summary>
    public void ApplyCustomizations(PlayerCustomization display)
    {
        // What is linked to an outfit has places of its own, where the player may have put on something else since.
        foreach (var item in Matrix.Values.OfType<AssetDBEntryAsset>())
        {
            display.SetItem(item, ignoreLinkedItems: true);
        }
    }

    /// <summary>Takes over a whole outfit without raising events.</summary>
    public void SetMatrix(IReadOnlyDictionary<Tag, AssetDBEntryAsset?> matrix)
    {
        foreach (var (bodyPart, item) in matrix)
        {
            if (Places.TryGetValue(bodyPart, out var place) && place.Slot.Id != (item?.Id ?? ""))
            {
                place.Slot.Id = item?.Id ?? "";
                monitor.SetChanged();
            }
        }
    }

    private static Tag? CategoryOf(AssetDBEntryAsset item) => item.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory;

    private void BringAlong(AssetDBEntryAsset linked, PlayerCustomization? applyToPlayer, PlayerCustomization? applyToPlayer2)
    {
        if (CategoryOf(linked) is { } category && Places.TryGetValue(category, out var place))
        {
            place.Previous.Id = place.Slot.Id;
            SetCustomization(linked, applyToPlayer, applyToPlayer2, ignoreLinked: true);
        }
    }

    /// <summary>Its place is again as it was before the outfit came, unless the player has changed it since.</summary>
    private void TakeBack(AssetDBEntryAsset linked, PlayerCustomization? applyToPlayer, PlayerCustomization? applyToPlayer2)
    {
        if (CategoryOf(linked) is not { } category || GetCustomization(category) != linked)
        {
            return;
        }

        if (Item(Places[category].Previous) is { } before)
        {
            SetCustomization(before, applyToPlayer, applyToPlayer2, ignoreLinked: true);
        }
        else if (CanUnsetCustomization(category))
        {
            ClearCustomization(category, applyToPlayer, applyToPlayer2);
        }
    }
}
