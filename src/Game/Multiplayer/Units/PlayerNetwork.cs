/*
 * Sends the rider's clothes, mount and emojis to the replicas as remote calls, on top of the
 * movement, speed and animation that the base class sends. The whole state goes out when the unit
 * is announced: speed and clothes first, and the horse once all units of that step are announced.
 * After that, events send only what changes. Everything passes through Call, which drops it while
 * the unit has no view id.
 */
namespace Bramblemane.Game;

/// <summary>Shows the rider to the room: the clothes, the horse that is ridden, and emojis.</summary>
public sealed class PlayerNetwork : NetworkUnit
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Sibling]
    private PlayerHorse _playerHorse = null!;

    protected override byte SpawnType => NetworkConst.SpawnTypePlayer;

    public override void SyncUnitData()
    {
        base.SyncUnitData();
        // OfType leaves out null values, so only items that are really worn are sent.
        var worn = _userManager.LocalUser.Customization.Matrix.Values.OfType<AssetDBEntryAsset>();
        Call(nameof(PlayerNetworkHusk.OnSyncCustomizations), texts: [.. worn.Select(item => item.Id)]);
    }

    public override void PostSyncUnitData()
    {
        // Replicas know the horse by its view id, which is 0 until the horse is announced; before
        // that nothing is sent.
        if (_playerHorse.MountedHorse?.Get<HorseNetwork>() is { NetworkEnabled: true } horse)
        {
            Call(nameof(PlayerNetworkHusk.OnChangedHorseEvent), [1, horse.ViewId]);
        }
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        this.Listen<Player.EmojiEvent>(OnEmoji);
        this.Listen<Player.ChangedCustomizationEvent>(OnChangedCustomization);
        this.Listen<Player.ChangedMountEvent>(OnChangedMount);
    }

    private void OnEmoji(Player.EmojiEvent shown) => Call(nameof(PlayerNetworkHusk.OnEmojiEvent), [(int)shown.Type]);

    private void OnChangedCustomization(Player.ChangedCustomizationEvent changed)
    {
        if (changed.Type == Player.ChangedCustomizationEvent.ChangeType.Set)
        {
            Call(nameof(PlayerNetworkHusk.OnSyncSetCustomization), texts: [changed.Item.Id]);
        }
        else
        {
            // A removal names the slot, as its enum number, instead of an item id.
            Call(nameof(PlayerNetworkHusk.OnSyncRemoveCustomization), [(int)_databaseManager.Tags.GetEnum(changed.Slot)]);
        }
    }

    private void OnChangedMount(Player.ChangedMountEvent changed)
    {
        if (_playerHorse.MountedHorse is not { } horse)
        {
            Call(nameof(PlayerNetworkHusk.OnChangedHorseEvent), [0, 0]);
            return;
        }

        // A horse may be mounted in the step that made it, before it has announced itself.
        if (NetworkEnabled && horse.Get<HorseNetwork>() is { NetworkEnabled: false } unannounced)
        {
            unannounced.SyncNow();
        }

        PostSyncUnitData();
    }
}
