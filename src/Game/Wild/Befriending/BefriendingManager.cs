namespace Bramblemane.Game;

/// <summary>Knows which wild animal is near enough to be befriended, whether that is under way, and whether there is room for it at home.</summary>
public sealed class BefriendingManager : Component, IInjectable
{
    /// <summary>What a new player gets.</summary>
    public int FreeHorseSlots = 5;

    public int FreeCompanionSlots = 5;

    /// <summary>The most that can be had.</summary>
    public int AvailableHorseSlots = 10;

    public int AvailableCompanionSlots = 10;

    [Required]
    public StorageParameterBool HasReceivedSlots = null!;

    /// <summary>Players who had finished the first lessons before places were counted get the old amounts instead.</summary>
    public StorageParameterBool? HasFinishedTutorial;

    public int OldFreeMountSlotAmount;

    public int OldFreeCompanionSlotAmount;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    public enum BefriendingState
    {
        OutsideOfTrigger,
        InsideTriggerNotBefriending,
        InsideTriggerBefriending,
    }

    public BefriendingState State { get; private set; }

    /// <summary>The animal in range. The first one keeps the place until it is out of range.</summary>
    public IBefriendable? ActiveBefriendingAnimal { get; private set; }

    /// <summary>Every step frightens the animal now.</summary>
    public bool IsAnimalLookingUp => State == BefriendingState.InsideTriggerBefriending && ActiveBefriendingAnimal is { Wild.IsAlerted: true };

    public AssetDBEntryAsset BuyMountCardAsset => _horseManager.Settings.MountSlotAsset!;

    public AssetDBEntryAsset BuyCompanionCardAsset => _companionManager.Settings.CompanionSlotAsset!;

    public int UnlockedHorseSlots => User.Items.NumberOfItem(BuyMountCardAsset);

    public int TotalCompanionSlots => User.Items.NumberOfItem(BuyCompanionCardAsset);

    /// <summary>Below 0 when there are more horses than places.</summary>
    public int EmptyHorseSlots => UnlockedHorseSlots - User.Horses.Befriended.Count;

    public int EmptyCompanionSlots => TotalCompanionSlots - User.Companions.Befriended.Count;

    public bool HasEmptyHorseSlots => EmptyHorseSlots > 0;

    public bool HasEmptyCompanionSlots => EmptyCompanionSlots > 0;

    private User User => _userManager.LocalUser;

    public void OnBindComplete()
    {
        if (User.IsLoaded)
        {
            GiveAnimalSlots();
            HouseCompanions();
        }
    }

    public void AddMountSlot() => _horseManager.AddSlot();

    /// <summary>Turning to people and to other horses means giving up. Everything else, as fruit for the animal, may help.</summary>
    public bool IsWayOut(SceneObject npc) =>
        npc != ActiveBefriendingAnimal?.SceneObject && (npc.Get<ActorBehaviour>() is not null || npc.Get<Horse>() is not null);

    public void PlayerEnterBefriendingSphere(IBefriendable animal)
    {
        if (ActiveBefriendingAnimal is null)
        {
            ActiveBefriendingAnimal = animal;
            State = BefriendingState.InsideTriggerNotBefriending;
            EventManager<Player.PlayerInAnimalSphereEvent>.Invoke(new(HasEntered: true, animal));
        }
    }

    public void PlayerExitBefriendingSphere(IBefriendable animal)
    {
        if (ActiveBefriendingAnimal != animal)
        {
            return;
        }

        var wasBefriending = State == BefriendingState.InsideTriggerBefriending;
        Forget();
        EventManager<Player.PlayerInAnimalSphereEvent>.Invoke(new(HasEntered: false, animal));
        if (wasBefriending)
        {
            EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: false, animal));
        }
    }

    public void StartBefriending()
    {
        if (ActiveBefriendingAnimal is { } animal)
        {
            EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: true, animal));
        }
    }

    /// <summary>The animal is left in peace, and can be tried again from where the player stands. False when there was nothing to give up.</summary>
    public bool GiveUp()
    {
        if (State != BefriendingState.InsideTriggerBefriending || ActiveBefriendingAnimal is not { } animal)
        {
            return false;
        }

        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: false, animal));
        return true;
    }

    /// <summary>The animal is a friend now.</summary>
    public void BefriendingSuccessful()
    {
        if (ActiveBefriendingAnimal is { } animal)
        {
            Forget();
            EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: false, animal));
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Animal.ToggleBefriending>(OnToggleBefriending);
        this.ListenWhileEnabled<Player.WalkingToNPCEvent>(setOut => GiveUpFor(setOut.NPC));
        this.ListenWhileEnabled<Player.WalkedToNPCEvent>(reached => GiveUpFor(reached.NPC));
    }

    protected override void OnStep()
    {
        // An animal that is taken out of the world, or switched off, tells nobody that it is out of range.
        if (ActiveBefriendingAnimal is { } animal && !animal.SceneObject.IsActive)
        {
            PlayerExitBefriendingSphere(animal);
        }
    }

    private void Forget()
    {
        ActiveBefriendingAnimal = null;
        State = BefriendingState.OutsideOfTrigger;
    }

    private void OnToggleBefriending(Animal.ToggleBefriending raised)
    {
        if (ActiveBefriendingAnimal is not null && raised.Animal == ActiveBefriendingAnimal)
        {
            State = raised.Befriending ? BefriendingState.InsideTriggerBefriending : BefriendingState.InsideTriggerNotBefriending;
        }
    }

    /// <summary>Already on the way there no step counts any more.</summary>
    private void GiveUpFor(SceneObject npc)
    {
        if (IsWayOut(npc))
        {
            GiveUp();
        }
    }

    /// <summary>Once in a player's life.</summary>
    private void GiveAnimalSlots()
    {
        if (!_storageParametersManager.GetValueOrDefault(HasReceivedSlots))
        {
            var isOldHand = HasFinishedTutorial is not null && _storageParametersManager.GetValueOrDefault(HasFinishedTutorial);
            User.Items.AddItem(BuyMountCardAsset, isOldHand ? OldFreeMountSlotAmount : FreeHorseSlots);
            User.Items.AddItem(BuyCompanionCardAsset, isOldHand ? OldFreeCompanionSlotAmount : FreeCompanionSlots);
            _storageParametersManager.SetValue(HasReceivedSlots, true);
        }
    }

    /// <summary>Some were once sold or given without a place, and the herd shows nobody who has none.</summary>
    private void HouseCompanions()
    {
        if (EmptyCompanionSlots < 0)
        {
            User.Items.AddItem(BuyCompanionCardAsset, -EmptyCompanionSlots);
        }
    }
}
