namespace Bramblemane.Game;

/// <summary>What the player's rider does, wears and owns.</summary>
public sealed partial class Player
{
    /// <summary>The player shows an emoji.</summary>
    public record struct EmojiEvent(EmojiType Type);

    /// <summary>An agent is about to be activated. All handlers share this one object.</summary>
    public sealed class PlayerActivatedNPCEvent(NPCAgent npc)
    {
        public NPCAgent Npc { get; set; } = npc;
    }

    /// <summary>The player sets out to talk to <paramref name="NPC"/>, or turns to another on the way.</summary>
    public record struct WalkingToNPCEvent(SceneObject NPC);

    /// <summary>The player has come within talking range; the agents are not activated yet.</summary>
    public record struct WalkedToNPCEvent(SceneObject NPC);

    /// <summary>The agents of <paramref name="NPC"/> have been activated.</summary>
    public record struct TalkedToNPCEvent(SceneObject NPC);

    public record struct CloseToNPCToggleEvent(bool NPCInTrigger);

    /// <summary>A walk begins to a point of the navigation mesh.</summary>
    public record struct WalkingToPositionEvent(Vector3 Point);

    /// <summary>A walk begins by direction, with a point in that direction when the caller gave one.</summary>
    public record struct WalkingDirectionEvent(Vector3 Direction)
    {
        public WalkingDirectionEvent(Vector3 direction, Vector3 psuedoPoint)
            : this(direction)
        {
            HavePsuedoPoint = true;
            PsuedoPoint = psuedoPoint;
        }

        public bool HavePsuedoPoint { get; set; }

        public Vector3 PsuedoPoint { get; set; }
    }

    public record struct StoppedEvent(Vector3 Position);

    public record struct TeleportedToEvent(Vector3 Position);

    public record struct ChangedSpeedEvent(MoverSpeedType Speed);

    public record struct ChangedMovementEvent(PlayerMoveType Movement);

    public record struct ChangedMountEvent(ChangedMountEvent.ChangedType Type)
    {
        public enum ChangedType
        {
            Mounted,
            Unmounted,
        }
    }

    /// <summary>The player's object has come into the world or goes out of it.</summary>
    public record struct ChangedEvent(ChangedEvent.ChangedType Type, Player Player)
    {
        public enum ChangedType
        {
            Awaken,
            Destroyed,
        }
    }

    public record struct PlayerInAnimalSphereEvent(bool HasEntered, IBefriendable Animal);

    public record struct PlayerInSkillGateToggleEvent(Challenge SkillGate, bool InSkillGate);

    public record struct PlayerActivatedSkillGateEvent(Challenge SkillGate);

    /// <summary>Clothes put on, or taken off when <see cref="Type"/> says so.</summary>
    public record struct ChangedCustomizationEvent(AssetDBEntryAsset Item, Tag Slot)
    {
        public enum ChangeType
        {
            Set,
            Removed,
        }

        public ChangeType Type { get; set; }
    }

    /// <summary>The name as saved, by its places in the lists of names, and as shown.</summary>
    public record struct ChangedNameEvent(
        int FirstNameIndex, int LastName1Index, int LastName2Index, string FirstName, string LastName);

    public record struct CurrencyChangedEvent(CurrencyType Type, int Diff, int NewValue);

    public record struct PickedUpCurrencyEvent(CurrencyType CurrencyType, int Amount);

    public record struct ItemChangedEvent(
        ItemChangedEvent.ChangedType Type, AssetDBEntryAsset Item, int Amount, bool FirstTimeSeen)
    {
        public enum ChangedType
        {
            Added,
            Removed,
        }
    }

    /// <summary>An item was picked up in the world; it is already among the player's things.</summary>
    public record struct PickedUpItemEvent(AssetDBEntryAsset Item, int Amount, bool FirstTimePickedUp);

    /// <summary>The player has looked at an item that was marked as new.</summary>
    public record struct ItemSeenEvent(string ItemId);

    public record struct PurchasedItemEvent(AssetDBEntryAsset Item, int Amount);

    public record struct CraftedItemEvent(AssetDBEntryAsset Item, bool Success);

    /// <summary>The player emptied a container; the tags are a copy of those of its item.</summary>
    public record struct PlayerLootedContainer
    {
        public PlayerLootedContainer(IReadOnlyList<Tag> tags) => Tags = [.. tags];

        public List<Tag> Tags { get; set; }
    }
}
