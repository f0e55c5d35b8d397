namespace Bramblemane.Game;

/// <summary>An animal that can become a friend.</summary>
public interface IBefriendable
{
    SceneObject SceneObject { get; }

    Transform Transform { get; }

    WildAnimal Wild { get; }

    bool IsWild { get; }

    /// <summary>It belongs to the player, or is about to.</summary>
    bool IsBefriended { get; }

    Species Species { get; }

    bool HasAcceptedBait(AssetDBEntryAsset bait);

    void DeclineBait();

    void SetTame();

    void SetAlerted();
}
