/*
 * Adds a token display and an optional top bar decoration to the shared bar and markers; the Setup
 * with collectedTokens builds on the one without.
 */
namespace Bramblemane.Game;

/// <summary>The layout for any community quest, with tokens or without.</summary>
public sealed class CommunityQuestWindow : CommunityQuestWindowBase
{
    [Authored]
    [Required]
    private EventTokenInfo _eventTokenInfo = null!;

    [Authored]
    [Required]
    private Transform _topBarDecorationContent = null!;

    public override void Setup(CommunityQuest quest, string timeLeft)
    {
        base.Setup(quest, timeLeft);
        _eventTokenInfo.SceneObject.ActiveSelf = false;
        quest.TopBarDecorationTemplate?.Instantiate(_topBarDecorationContent);
        SceneObject.GetInChildren<TooltipHandler>(inactiveToo: true)?.Initialize();
        ReportOpened();
    }

    /// <summary>
    /// The shorter Setup hides the token display, so Show has to follow it to turn it on again; the
    /// quest must have an EventToken.
    /// </summary>
    public override void Setup(CommunityQuest quest, string timeLeft, int collectedTokens)
    {
        Setup(quest, timeLeft);
        _eventTokenInfo.Show(quest.EventToken!, collectedTokens);
    }
}
