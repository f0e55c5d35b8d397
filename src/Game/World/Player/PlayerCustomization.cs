namespace Bramblemane.Game;

/// <summary>Dresses a rider: the player in the world, or a figure in a menu that shows what the player would look like.</summary>
public sealed class PlayerCustomization : CustomizerBehaviour
{
    private static readonly Vector3 BesideTheRider = new(0.42f, 0, 0.1f);

    private PlayerAnims? _anims;
    private SceneObject? _displayPet;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>Missing in menus.</summary>
    [Inject]
    private GameLevel? _gameLevel = null;

    /// <summary>Where each kind of clothes hangs.</summary>
    [Authored]
    private Dictionary<Tag, Transform> _slots = [];

    /// <summary>Where hair hangs that does not bend.</summary>
    [Authored]
    private Transform? _slotHairAttachment;

    /// <summary>Stands in a menu, where clothes may look different and a pet may sit beside the rider.</summary>
    [Authored]
    private bool _isDisplayOnly;

    /// <summary>Begins with nothing on.</summary>
    [Authored]
    private bool _skipApply;

    /// <summary>What the rider does about something new, by where it is worn.</summary>
    [Authored]
    private Dictionary<Tag, AnimatorAnimationAsset> _reactionAnimations = [];

    private Tag Hair => _databaseManager.Tags.GetTag(TagType.HAIR);

    /// <summary>Linked items go on first; their own links are not followed.</summary>
    public override void SetItem(AssetDBEntryAsset asset, bool ignoreLinkedItems)
    {
        if (asset.GetComponent<AssetDBCustomizationComponent>() is not { SlotCategory: { } category } component)
        {
            Log.OE(asset, "Item", asset.HumanName, "does not have component", nameof(AssetDBCustomizationComponent));
            return;
        }

        foreach (var linked in ignoreLinkedItems ? [] : component.LinkedItems)
        {
            SetItem(linked, ignoreLinkedItems: true);
        }

        var template = (_isDisplayOnly ? component.AlternativeTemplateForDisplay : null) ?? asset.TemplateWorld;
        if (category != _databaseManager.Tags.GetTag(TagType.PET))
        {
            Swap(asset, template, category);
        }
        else if (_isDisplayOnly)
        {
            ShowPet(template);
        }
    }

    /// <summary>The rider has a look at it, too.</summary>
    public void SetItemWithReactionAnimation(AssetDBEntryAsset asset)
    {
        var reaction = asset.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory;
        if (reaction?.Is(Hair) == true && AssetMap.TryGetValue(Hair, out var worn) && HairstyleOf(worn) == HairstyleOf(asset))
        {
            // The same hairstyle in another colour.
            reaction = _databaseManager.Tags.GetTag(TagType.HAIR___HAIRCOLOR);
        }

        SetItem(asset, ignoreLinkedItems: false);
        if (reaction is not null && _reactionAnimations.TryGetValue(reaction, out var animation))
        {
            _anims?.PlayAnimation(animation);
        }
    }

    public override void ClearTag(Tag tag)
    {
        if (tag == _databaseManager.Tags.GetTag(TagType.PET))
        {
            ClearPetTag();
        }
        else
        {
            base.ClearTag(tag);
        }
    }

    public void ClearPetTag()
    {
        _displayPet.OrNone()?.Destroy();
        _displayPet = null;
    }

    protected override void Setup()
    {
        _anims = Get<PlayerAnims>();
        foreach (var (category, slot) in _slots)
        {
            SlotMap[category] = slot;
        }

        if (_slotHairAttachment is { } attachment)
        {
            AddAttachmentSlot(Hair, attachment);
        }

        base.Setup();
    }

    protected override void ApplyCustomizations()
    {
        if (!_skipApply && _userManager.LocalUser.IsLoaded)
        {
            _userManager.LocalUser.Customization.ApplyCustomizations(this);
        }
    }

    protected override void OnDestroy() => ClearPetTag();

    private Tag? HairstyleOf(AssetDBEntryAsset hair) => hair.GetChildTagOf(_databaseManager.Tags.GetTag(TagType.HAIR___HAIRSTYLE));

    private void ShowPet(Template? template)
    {
        ClearPetTag();
        if (_gameLevel?.SceneInformation?.PlayerCompanionDisallowed == true)
        {
            return;
        }

        if (template is null)
        {
            Log.OE(this, "Pet asset template is null, can't swap pet.");
            return;
        }

        _displayPet = template.Instantiate(Transform);
        _displayPet.Transform.LocalPosition = BesideTheRider;
        _displayPet.Transform.LocalRotation = Turn.Yaw(-30);
    }
}
