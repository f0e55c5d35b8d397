/*
 * Shows one task as text and icon, with a bar and a count if it is a counter task. Setup can be
 * repeated on the same line to bring it up to date, and it also keeps the quest that OnClick hands
 * to the menu. NotifyCompletion plays the line's leaving and then calls back; destroying the line
 * is left to the caller.
 */
namespace Bramblemane.Game;

/// <summary>The line of one task in the quest tracker. A tap opens its quest in the menu.</summary>
[OnRectangle]
public sealed class QuestListItem : Component
{
    [Authored]
    [Required]
    [Opens<GameMenuWindow>]
    private WindowHandle _gameMenu = null!;

    [Authored]
    [Required]
    private Label _text = null!;

    [Authored]
    [Required]
    private QuestTaskIcon _icon = null!;

    /// <summary>Holds the bar and the count of a task that counts.</summary>
    [Authored]
    [Required]
    private SceneObject _counter = null!;

    [Authored]
    [Required]
    private ProgressBar _bar = null!;

    [Authored]
    [Required]
    private Label _count = null!;

    [Authored]
    [Required]
    private SceneObject _checkMark = null!;

    [Authored]
    private float _animationDuration = 0.18f;

    [Authored]
    private float _scaleTo = 1.4f;

    [Authored]
    private int _loops = 4;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    private Quest2Asset? _quest;
    private Quest2BaseTaskAsset? _task;

    public bool IsTaskComplete
    {
        // Setup does not touch the tick, so whoever reuses a line for another task must set this
        // too.
        set => _checkMark.ActiveSelf = value;
    }

    public void Setup(Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        // The icon is renewed only for another task, while the text and count below are written
        // each time, since they can change for the same one.
        if (task != _task)
        {
            _icon.Show(task);
        }

        (_quest, _task) = (quest, task);
        SceneObject.Name = _text.Text = _dialogueManager.FilterReplaceKeys(task.Description);
        _counter.ActiveSelf = task is Quest2CounterTaskAsset;
        if (task is Quest2CounterTaskAsset counter)
        {
            _count.Text = $"{counter.Value}/{counter.Target}";
            // A value of 3 with a target of 4 gives 0.75; the cast prevents whole-number division,
            // and Max avoids dividing by a target of 0.
            _bar.Value = (float)counter.Value / Math.Max(1, counter.Target);
        }
    }

    /// <summary>Its tick blinks, and then the line fades and closes up.</summary>
    public void NotifyCompletion(Action onComplete)
    {
        IsTaskComplete = true;
        var room = Require<LayoutElement>();
        new TweenSequence(this)
            .Append(_checkMark.Transform.TweenScale(_scaleTo, _animationDuration).Repeated(_loops, LoopKind.Yoyo))
            .Append(Require<CanvasGroup>().FadeTo(0, _animationDuration))
            .Append(Tweens.Move(this, () => ((RectTransform)Transform).Size.Y, height => room.PreferredHeight = height, 0, _animationDuration))
            .Unscaled()
            .OnComplete(onComplete);
    }

    public void OnClick() => _uiManager
        .OpenWindow<GameMenuWindow>(_gameMenu, menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Quests)
        .Content?.Get<QuestsGameMenu>()?.SetStartingQuest(_quest);
}
