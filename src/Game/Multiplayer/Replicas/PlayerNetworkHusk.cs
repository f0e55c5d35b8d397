/*
 * Turns what a friend sends about a rider into changes on the replica. MultiplayerGameManager
 * finds the replica by view id and passes on stream records, which move it, and remote calls,
 * which dress it, seat it or show an emoji. Calls that match no case here go to the base class,
 * which knows speed and animation and ignores the rest. Mounting switches the source of movement:
 * from then on the rider's own records are dropped, and it goes where its horse's replica goes.
 */
namespace Bramblemane.Game;

/// <summary>A friend's rider.</summary>
public sealed class PlayerNetworkHusk : NetworkHusk
{
    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private MultiplayerGameManager _multiplayerGameManager = null!;

    [Sibling]
    private PlayerCustomization _playerCustomization = null!;

    [Sibling]
    private PlayerNetworkHuskHorse _horse = null!;

    [Sibling]
    private CharacterEmote _characterEmote = null!;

    /// <summary>The friend's colour in the room and on the map.</summary>
    public Rgba Color => _multiplayerGameManager.GetPlayerColor(ViewId);

    /// <summary>In the saddle it is the horse that moves.</summary>
    public override void OnMultiplayerSerializeView(RoomMessage.StreamRecord record)
    {
        if (!_horse.IsMounted)
        {
            base.OnMultiplayerSerializeView(record);
        }
    }

    public override void OnRemoteCall(RoomMessage.RemoteCall call)
    {
        // A case needs the method name, the right number of values and, for enums, a defined
        // value. A call to set one item that carries two texts therefore matches nothing and has
        // no effect.
        switch (call)
        {
            case { Method: nameof(OnSyncCustomizations), Texts: { } ids }:
                OnSyncCustomizations(ids);
                break;
            case { Method: nameof(OnSyncSetCustomization), Texts: [var id] }:
                OnSyncSetCustomization(id);
                break;
            case { Method: nameof(OnSyncRemoveCustomization), Numbers: [var slot] } when Enum.IsDefined((TagType)slot):
                OnSyncRemoveCustomization((TagType)slot);
                break;
            case { Method: nameof(OnChangedHorseEvent), Numbers: [var isMounted, var horseViewId] }:
                OnChangedHorseEvent(isMounted != 0, horseViewId);
                break;
            case { Method: nameof(OnEmojiEvent), Numbers: [var emoji] } when Enum.IsDefined((EmojiType)emoji):
                OnEmojiEvent((EmojiType)emoji);
                break;
            default:
                base.OnRemoteCall(call);
                break;
        }
    }

    public void OnSyncCustomizations(string?[] itemIds)
    {
        // The list is the whole outfit, so what is missing from it has to come off first. Ids that
        // cannot be worn are skipped one by one, and the rest still go on.
        _playerCustomization.Clear();
        Array.ForEach(itemIds, OnSyncSetCustomization);
    }

    public void OnSyncSetCustomization(string? itemId)
    {
        if (_assetDBManager.GetById(itemId ?? "") is { } item && _playerCustomization.HasSlot(item.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory))
        {
            _playerCustomization.SetItem(item, ignoreLinkedItems: true);
        }
    }

    public void OnSyncRemoveCustomization(TagType slot)
    {
        // The var pattern matches whatever GetTag returns, so HasSlot alone decides.
        if (_databaseManager.Tags.GetTag(slot) is var tag && _playerCustomization.HasSlot(tag))
        {
            _playerCustomization.ClearTag(tag);
        }
    }

    /// <summary>Nobody rides another member's horse.</summary>
    public void OnChangedHorseEvent(bool isMounted, int horseViewId)
    {
        // Whole division of a view id gives its owner's actor number: with 1000 views per actor,
        // 3001 and 3002 would both give 3. A horse without a replica here, or the one already
        // ridden, changes nothing.
        if (!isMounted)
        {
            _horse.Dismount();
        }
        else if (horseViewId / NetworkConst.ViewsPerActor == ViewId / NetworkConst.ViewsPerActor
            && _multiplayerGameManager.FindReplica(horseViewId) is HorseNetworkHusk horse
            && horse != _horse.MountedHorse)
        {
            // The reader is still stepped in the saddle, and a heading or pose left in it would
            // pull the rider off the horse.
            Reader.Rest();
            _horse.Mount(horse);
        }
    }

    public void OnEmojiEvent(EmojiType type) => _characterEmote.Show(type);

    protected override void OnWake()
    {
        base.OnWake();
    }
}
