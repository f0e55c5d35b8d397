namespace Bramblemane.Game;

/// <summary>Hands out what lies behind a gate.</summary>
public abstract class RewardGiver : Component
{
    [Authored]
    public AssetDBEntryAsset? Reward { get; private set; }

    public Action? OnGiveReward { get; private set; }

    /// <summary>Without an item it keeps the one it has.</summary>
    public void Setup(AssetDBEntryAsset? reward, Action? onGiveReward)
    {
        Reward = reward ?? Reward;
        OnGiveReward = onGiveReward;
    }

    public void ClearReward() => (Reward, OnGiveReward) = (null, null);

    public void Give()
    {
        OnGive();
        OnGiveReward?.Invoke();
    }

    public void StartGraphWithNoReward() => OnGive();

    protected abstract void OnGive();
}
