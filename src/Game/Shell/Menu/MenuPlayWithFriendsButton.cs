namespace Bramblemane.Game;

/// <summary>Leads straight to friends in the world, for players who have come far enough to meet some.</summary>
public sealed class MenuPlayWithFriendsButton : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Required]
    [Authored]
    private Quest2Asset? _questThatNeedToBeFinished;

    [Required]
    [Authored]
    private SceneAsset? _sceneToChangeTo;

    public void ButtonOnClick()
    {
        GameLevel.ShowMultiplayerOnStart = true;
        _sceneManager.SwitchTo(_sceneToChangeTo!);
    }

    protected override void OnStart()
    {
        if (!_userManager.LocalUser.Quests2.IsQuestFinished(_questThatNeedToBeFinished!))
        {
            SceneObject.ActiveSelf = false;
        }
    }
}
