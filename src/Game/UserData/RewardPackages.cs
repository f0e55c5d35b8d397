namespace Bramblemane.Game;

/// <summary>Rewards that were earned and that the server still has to credit.</summary>
public sealed class RewardPackageModel
{
    public List<string> quests = [];
    public List<RewardedHarmonyLevel> rewardedHarmonyLevels = [];

    /// <summary>Per pending quest the number under which its reward is asked for, so that no lost answer pays twice.</summary>
    public List<string> questNumbers = [];
}

public sealed class RewardedHarmonyLevel
{
    public string HarmonyId = "";
    public int Level;
}

public class RewardPackageView(RewardPackageModel model)
{
    protected RewardPackageModel Model => model;

    public bool HaveQuestData => model.quests.Count > 0;

    public bool HaveHarmonyRewardsData => model.rewardedHarmonyLevels.Count > 0;

    /// <summary>Each pending quest's id and the number of its request.</summary>
    public (string QuestId, string RequestNumber)[] QuestPackages() => [.. model.quests.Zip(model.questNumbers)];

    public RewardedHarmonyLevel[] HarmonyLevels() => [.. model.rewardedHarmonyLevels];
}

public sealed class RewardPackageController : RewardPackageView
{
    private readonly DataMonitor _monitor;

    public RewardPackageController(RewardPackageModel model, DataMonitor monitor)
        : base(model)
    {
        _monitor = monitor;
        while (model.questNumbers.Count < model.quests.Count)
        {
            model.questNumbers.Add(ServerConnection.NewNumber());
        }
    }

    /// <summary>Call it once for each time the reward was given: a daily quest may be finished again before its last reward was credited.</summary>
    public void Collect(Quest2Asset quest)
    {
        Model.quests.Add(quest.Id);
        Model.questNumbers.Add(ServerConnection.NewNumber());
        _monitor.SetChanged();
    }

    public void Collect(string harmonyId, int level)
    {
        if (FindLast(harmonyId, level) < 0)
        {
            Model.rewardedHarmonyLevels.Add(new RewardedHarmonyLevel { HarmonyId = harmonyId, Level = level });
            _monitor.SetChanged();
        }
    }

    public void Finish(Quest2Asset quest) => Finish(quest.Id);

    public void Finish(string questId)
    {
        var index = Model.quests.IndexOf(questId);
        if (index >= 0)
        {
            Model.quests.RemoveAt(index);
            Model.questNumbers.RemoveAt(index);
            _monitor.SetChanged();
        }
    }

    public void Finish(string harmonyId, int level)
    {
        var index = FindLast(harmonyId, level);
        if (index >= 0)
        {
            Model.rewardedHarmonyLevels.RemoveAt(index);
            _monitor.SetChanged();
        }
    }

    private int FindLast(string harmonyId, int level) =>
        Model.rewardedHarmonyLevels.FindLastIndex(reward => reward.HarmonyId == harmonyId && reward.Level == level);
}
