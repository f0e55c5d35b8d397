/*
 * Ties together the components of one small wild animal and passes befriending calls on to its
 * CritterController. Its wildness is not stored here: IsWild reads and sets whether the
 * WildCritter component is enabled.
 */
namespace Bramblemane.Game;

/// <summary>The hub of a small wild animal: everything about it is found from here.</summary>
[CreationOrder(20)]
public sealed class Critter : Component, IBefriendable
{
    [Sibling]
    private WildCritter _wild = null!;

    [Authored]
    private bool _followPlayerWhenTame;

    [Sibling]
    public CritterController CritterController { get; private set; } = null!;

    [Sibling]
    public CompanionData CompanionData { get; private set; } = null!;

    [Sibling]
    public NPCAgentCritter NPCAgent { get; private set; } = null!;

    public bool IsBefriended { get; set; }

    public bool IsWild
    {
        get => _wild.Enabled;
        set => _wild.Enabled = value;
    }

    public WildAnimal Wild => _wild;

    /// <summary>
    /// Needs the companion's data to be set; Species and HasAcceptedBait go through here and need
    /// it too.
    /// </summary>
    public CompanionBreed Breed => CompanionData.Data!.Breed;

    public Species Species => Breed.Species!;

    public bool HasAcceptedBait(AssetDBEntryAsset bait) => Breed.AcceptedTreat(bait);

    public void DeclineBait() => CritterController.SetPanic();

    public void SetAlerted() => CritterController.SetAlerted();

    public void SetDocile() => CritterController.SetDocile();

    /// <summary>
    /// Ends the wild behaviour before the controller takes on the tame one.
    /// </summary>
    public void SetTame()
    {
        IsWild = false;
        CritterController.SetTame(_followPlayerWhenTame);
    }
}
