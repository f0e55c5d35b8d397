namespace Bramblemane.Game;

/// <summary>
/// Rewards that were earned and shown, and that the server still has to credit. Each is asked for under a number of its
/// own, so that no lost answer pays twice.
/// </summary>
public sealed class RewardPackageModel
{
    public List<string> quests = [];
    public List<string> questNumbers = [];
    public List<RewardedHarmonyLevel> rewardedHarmonyLevels = [];
}

public sealed class RewardedHarmonyLevel
{
    public string HarmonyId = "";
    public int Level;
    public string RequestNumber = "";
}

/// <summary>One bundle to ask the server for.</summary>
public readonly record struct PendingReward(string BundleId, string RequestNumber);

public class RewardPackageView(RewardPackageModel model)
{
    protected RewardPackageModel Model => model;

    public bool HaveQuestData => model.quests.Count > 0;

    public bool HaveHarmonyRewardsData => model.rewardedHarmonyLevels.Count > 0;

    /// <summary>Quests first, each in the order it was earned.</summary>
    public static IEnumerable<PendingReward> Pending(RewardPackageModel model) =>
        model.quests.Zip(model.questNumbers, (quest, number) => new PendingReward($"qr_{quest}", number))
            .Concat(model.rewardedHarmonyLevels.Select(reward => new PendingReward($"hr_{reward.HarmonyId}_{reward.Level}", reward.RequestNumber)));

    public PendingReward[] Pending() => [.. Pending(model)];
}

public sealed class RewardPackageController(RewardPackageModel model, DataMonitor monitor) : RewardPackageView(model)
{
    /// <summary>Call it each time the reward was given: a daily quest may be finished again before its last reward was credited.</summary>
    public void Collect(Quest2Asset quest)
    {
        Model.quests.Add(quest.Id);
        Model.questNumbers.Add(ServerConnection.NewNumber());
        monitor.SetChanged();
    }

    public void Collect(string harmonyId, int level)
    {
        if (!Model.rewardedHarmonyLevels.Exists(reward => reward.HarmonyId == harmonyId && reward.Level == level))
        {
            Model.rewardedHarmonyLevels.Add(new RewardedHarmonyLevel { HarmonyId = harmonyId, Level = level, RequestNumber = ServerConnection.NewNumber() });
            monitor.SetChanged();
        }
    }

    /// <summary>The server has credited it, or never will.</summary>
    public void Finish(PendingReward reward)
    {
        Remove(Model, reward);
        monitor.SetChanged();
    }

    /// <summary>After damage to the record: every quest has its number again, so that none is passed over.</summary>
    internal static void NumberAll(RewardPackageModel model) =>
        model.questNumbers = [.. model.quests.Select((_, index) => model.questNumbers.ElementAtOrDefault(index) ?? ServerConnection.NewNumber())];

    /// <summary>The account holds them all.</summary>
    internal static void Clear(RewardPackageModel model)
    {
        model.quests.Clear();
        model.questNumbers.Clear();
        model.rewardedHarmonyLevels.Clear();
    }

    internal static void Remove(RewardPackageModel model, PendingReward reward)
    {
        if (model.questNumbers.IndexOf(reward.RequestNumber) is var index and >= 0)
        {
            model.quests.RemoveAt(index);
            model.questNumbers.RemoveAt(index);
        }

        model.rewardedHarmonyLevels.RemoveAll(level => level.RequestNumber == reward.RequestNumber);
    }
}
