/*
 * Fills one task row from the quest, the task and a flag that the caller works out, because asking
 * whether a change is unseen also marks it as seen.
 */
namespace Bramblemane.Game;

/// <summary>One task on a quest's page of the quests tab.</summary>
[OnRectangle]
public sealed class QuestMenuTask : Component
{
    [Authored]
    [Required]
    private Label _body = null!;

    [Authored]
    [Required]
    private QuestTaskIcon _icon = null!;

    /// <summary>Marks a task that changed since the player last looked.</summary>
    [Authored]
    [Required]
    private SceneObject _newMark = null!;

    [Authored]
    private Rgba _textDisabledColor = new(0.5f, 0.5f, 0.5f, 1);

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    public void Setup(Quest2Asset quest, Quest2BaseTaskAsset task, bool unseen)
    {
        var description = _dialogueManager.FilterReplaceKeys(task.Description);
        _body.Text = task is Quest2CounterTaskAsset counter ? $"{description} {counter.Value}/{counter.Target}" : description;
        // The colour is only ever set to the disabled one, never back, so each task needs a fresh
        // row from the template.
        if (!_userManager.LocalUser.Quests2.IsTaskEnabled(quest, task))
        {
            _body.Color = _textDisabledColor;
        }

        _newMark.ActiveSelf = unseen;
        _icon.Show(task);
    }
}
