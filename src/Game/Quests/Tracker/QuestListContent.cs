/*
 * Keeps which quest a panel shows and fades the panel in and out. SetQuest begins with the virtual
 * Clear, so what a derived panel clears there goes at each change of quest.
 */
namespace Bramblemane.Game;

/// <summary>One panel of the quest tracker: the name of a quest over lines of tasks.</summary>
[OnRectangle]
public abstract class QuestListContent : Component
{
    [Authored]
    [Required]
    private QuestTitle _subHeader = null!;

    private Tween? _fading;

    public Quest2Asset? Quest { get; private set; }

    [Sibling]
    private CanvasGroup Group { get; set; } = null!;

    public virtual void SetQuest(Quest2Asset quest)
    {
        Clear();
        Quest = quest;
        _subHeader.Show(quest);
    }

    public virtual void Clear()
    {
        Quest = null;
        _subHeader.Show(null);
    }

    public void Show(float duration)
    {
        _fading?.Stop();
        (SceneObject.ActiveSelf, Group.Alpha) = (true, 0);
        _fading = Group.FadeTo(1, duration);
    }

    public void Hide(float duration)
    {
        // Show and Hide each stop the other's fade: a Hide left running would switch the panel off
        // after a later Show.
        _fading?.Stop();
        _fading = Group.FadeTo(0, duration).OnComplete(() => SceneObject.ActiveSelf = false);
    }
}
