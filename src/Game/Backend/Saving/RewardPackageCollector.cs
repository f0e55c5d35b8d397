namespace Bramblemane.Game;

/// <summary>
/// Asks the server, one after the other, to credit rewards the player has been given. They are on the screen already;
/// nothing is added here.
/// </summary>
internal sealed class RewardPackageCollector(StorageManager storage, BackendManager backend, RewardPackageController rewards)
{
    private const float WaitSecondsBetweenUpload = 2;
    private const int MaxRetries = 3;

    private readonly Dictionary<string, int> _invalids = [];
    private readonly Dictionary<string, int> _saves = [];
    private double _next;

    /// <summary>The player sees money that the account does not hold yet.</summary>
    public bool HoldsEarnings => Next() is not null;

    public void SendNow() => _next = 0;

    public IEnumerator<Wait?> CoRun()
    {
        while (true)
        {
            if (Next() is not { } next || !IsSaved(next) || Clock.RealTime < _next)
            {
                yield return null;
                continue;
            }

            (bool Success, IReadOnlyList<CatalogItem>? Items)? catalog = null;
            backend.GetCatalog((success, items) => catalog = (success, items));
            yield return Wait.Until(() => catalog is not null);
            var bundle = catalog!.Value.Items?.FirstOrDefault(item => item.ItemId == next.BundleId);
            if (catalog.Value.Success && !BackendManager.BundleHasContent(bundle?.Bundle))
            {
                rewards.Finish(next);
                continue;
            }

            if (bundle is not null)
            {
                BackendManager.ErrorData? answer = null;
                backend.CollectRewardPackage(bundle, next.RequestNumber, (_, error) => answer = error);
                yield return Wait.Until(() => answer is not null);
                Settle(next, answer!.Value.ErrorCode);
            }

            _next = Clock.RealTime + WaitSecondsBetweenUpload;
        }
    }

    private PendingReward? Next()
    {
        if (!rewards.HaveQuestData && !rewards.HaveHarmonyRewardsData)
        {
            return null;
        }

        foreach (var reward in rewards.Pending())
        {
            if (_invalids.GetValueOrDefault(reward.RequestNumber) < MaxRetries)
            {
                return reward;
            }
        }

        return null;
    }

    /// <summary>
    /// A reward may only be credited when what earned it is on the disk. After a crash the player would otherwise have
    /// the money and could earn it again.
    /// </summary>
    private bool IsSaved(PendingReward reward)
    {
        _saves.TryAdd(reward.RequestNumber, storage.NextSave);
        return storage.IsSaved || storage.LastSave >= _saves[reward.RequestNumber];
    }

    private void Settle(PendingReward reward, int errorCode)
    {
        switch (errorCode)
        {
            case 0:
            case BackendManager.ErrorCodeCollectRewardPackageAlreadyCollected:
            case BackendManager.ErrorCodeCollectRewardPackageInvalidBundle:
                rewards.Finish(reward);
                break;
            case BackendManager.DefaultErrorCode:
                break;
            default:
                _invalids[reward.RequestNumber] = _invalids.GetValueOrDefault(reward.RequestNumber) + 1;
                break;
        }
    }
}
