/*
 * Gathers the sibling components of a horse and passes requests on to them: wildness lives in
 * WildHorse, behaviour in FSM, breed and species in HorseData. Only the count of mounting locks is
 * kept here. Code that makes a horse sets its wildness and state afterwards, while one placed by
 * hand takes both from its starting state on waking.
 */
namespace Bramblemane.Game;

/// <summary>The hub of a horse, wild or owned: everything about it is found from here.</summary>
[CreationOrder(20)]
public sealed partial class Horse : Component, IBefriendable
{
    private int _canMountCounter;

    /// <summary>For horses that a scene places by hand.</summary>
    [Authored]
    private HorseFSM.AIStates _startingState;

    [Sibling]
    public HorseData HorseData { get; private set; } = null!;

    [Sibling]
    public HorseCharacterAnims Anims { get; private set; } = null!;

    [Sibling]
    public HorseWild WildHorse { get; private set; } = null!;

    [Sibling]
    public HorseFSM FSM { get; private set; } = null!;

    [Sibling]
    public HorseMover Mover { get; private set; } = null!;

    [Sibling]
    public NPCAgentHorse NPCAgent { get; private set; } = null!;

    [Sibling]
    public AnimalBaitController BaitController { get; private set; } = null!;

    [Sibling]
    public HorseCustomization HorseCustomization { get; private set; } = null!;

    public bool IsBefriended { get; set; }

    /// <summary>
    /// Has no field of its own: it is the enabled state of WildHorse, so switching that component
    /// changes it too.
    /// </summary>
    public bool IsWild
    {
        get => WildHorse.Enabled;
        set => WildHorse.Enabled = value;
    }

    public WildAnimal Wild => WildHorse;

    /// <summary>
    /// Needs HorseData to have its data already.
    /// </summary>
    public Species Species => HorseData.Data!.Breed.Species!;

    /// <summary>False while anybody keeps the player off its back.</summary>
    public bool CanMount => _canMountCounter == 0;

    /// <summary>
    /// Locks add up, so each caller must release its own with EnableMounting.
    /// </summary>
    public void DisableMounting() => _canMountCounter++;

    /// <summary>
    /// After two locks, one release leaves 1 and the horse still can't be mounted. A surplus
    /// release stays at 0 and can't cancel a later lock.
    /// </summary>
    public void EnableMounting() => _canMountCounter = Math.Max(0, _canMountCounter - 1);

    public bool HasAcceptedBait(AssetDBEntryAsset bait) => HorseData.Data!.Breed.AcceptedTreat(bait);

    public void DeclineBait() => FSM.SetState(HorseFSM.AIStates.NoToFood);

    public void SetTame()
    {
        IsWild = false;
        FSM.SetState(HorseFSM.AIStates.Tame);
    }

    public void SetAlerted() => FSM.SetState(HorseFSM.AIStates.Alerted);

    /// <summary>A wild horse does not know what a whistle means.</summary>
    public void WhistleFor(Player player)
    {
        if (!IsWild)
        {
            FSM.Notify(HorseFSM.NotifyWhistle, player);
        }
    }

    protected override void OnWake()
    {
        if (_startingState != HorseFSM.AIStates.None)
        {
            // Relies on the order of AIStates: those before Tame are wild. Moving a state across
            // Tame changes which horses start wild.
            IsWild = _startingState < HorseFSM.AIStates.Tame;
            FSM.SetState(_startingState);
        }
    }
}
