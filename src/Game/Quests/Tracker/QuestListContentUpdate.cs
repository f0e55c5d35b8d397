namespace Bramblemane.Game;

/// <summary>The tracker's panel for news of a quest that the player does not follow.</summary>
public sealed class QuestListContentUpdate : QuestListContent
{
    [Authored]
    [Required]
    private QuestListItem _questListItem = null!;

    public void SetTask(Quest2BaseTaskAsset task, bool isFinished)
    {
        _questListItem.Setup(Quest!, task);
        _questListItem.IsTaskComplete = isFinished;
    }
}
