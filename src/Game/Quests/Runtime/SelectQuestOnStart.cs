namespace Bramblemane.Game;

/// <summary>Puts a quest before the player's eyes when a place is entered, as long as there is something to do for it.</summary>
public sealed class SelectQuestOnStart : Component
{
    [Required]
    public Quest2Asset? QuestToSelect;

    [Inject]
    private UserManager _userManager = null!;

    protected override void OnStart()
    {
        var quests = _userManager.LocalUser.Quests2;
        if (!quests.IsQuestFinished(QuestToSelect!))
        {
            quests.SetCurrentQuest(QuestToSelect!);
        }
    }
}
