/*
 * Chooses by the state of the active happening each time Open runs. A community quest with waiting
 * rewards shows the reward overlay first and its quest window once that closes; a happening
 * without a quest shows its own info window, if it has one. All other cases go to OpenQuestWindow,
 * which opens nothing when there is no quest.
 */
namespace Bramblemane.Game;

/// <summary>Shows what the running happening is about, after the rewards that everybody's points have unlocked meanwhile.</summary>
public sealed class HappeningBoard : Component
{
    [Authored]
    [Required]
    [Opens<CommunityQuestWindowOverlay>]
    private WindowHandle _communityQuestWindow = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    private HappeningAsset? Happening => _happeningManager.ActiveHappening;

    public void Open()
    {
        if (Happening is { CommunityQuest: { AvailableRewards: > 0 } quest })
        {
            _uiManager.OpenWindow<CommunityQuestWindowOverlay>(_communityQuestWindow, overlay => overlay.Setup(quest))
                .OnWindowClosed += _ => OpenQuestWindow();
        }
        else if (Happening is { CommunityQuest: null, HappeningInfo: { Window: { } handle } info })
        {
            _uiManager.OpenWindow<HappeningWindow>(handle, window => window.Setup(info));
        }
        else
        {
            OpenQuestWindow();
        }
    }

    private void OpenQuestWindow()
    {
        // The happening is read again here, because it may have ended or changed while the overlay
        // was open.
        if (Happening?.CommunityQuest is not { } quest)
        {
            return;
        }

        var timeLeft = _happeningManager.TimeLeftActiveHappeningAsString();
        _uiManager.OpenWindow<CommunityQuestWindowBase>(quest.QuestWindow, window =>
        {
            if (quest.HasEventToken)
            {
                window.Setup(quest, timeLeft, quest.CollectedTokens(Happening));
            }
            else
            {
                window.Setup(quest, timeLeft);
            }
        });
    }
}
