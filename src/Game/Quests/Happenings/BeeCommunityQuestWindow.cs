namespace Bramblemane.Game;

/// <summary>The layout of a happening whose token is made of beeswax.</summary>
public sealed class BeeCommunityQuestWindow : ThemedCommunityQuestWindow
{
    [Authored]
    [Required]
    private EventTokenInfo _eventTokenInfo = null!;

    public override void Setup(CommunityQuest quest, string timeLeft, int collectedTokens)
    {
        Setup(quest, timeLeft);
        _eventTokenInfo.Show(quest.EventToken!, collectedTokens);
        ReportOpened();
    }
}
