/*
 * Drives two panels in one foldable frame: one for the current quest, and one that takes its place
 * for a few seconds with news of another. Quest events act on the current panel at once, while
 * task events pass through a queue or, for other quests, a single slot, which OnStep empties only
 * while IsVisibleAndStatic holds. Opening and closing go through Fold, which stores the state and
 * moves the content. Without a loaded user OnStart subscribes to nothing and leaves the content
 * switched off.
 */
namespace Bramblemane.Game;

/// <summary>The quest tracker of the HUD. It follows the current quest, and for a moment shows what happened to another.</summary>
public sealed class QuestList : HUDComponent
{
    private const float PopupSeconds = 5;

    /// <summary>Task events that came while the tracker was out of view.</summary>
    private readonly Queue<Quest2.TaskChangedEvent> _updates = [];

    [Authored]
    [Required]
    private StorageParameterBool _questListOpenParameter = null!;

    [Authored]
    [Required]
    private QuestListContentCurrent _questListCurrent = null!;

    [Authored]
    [Required]
    private QuestListContentUpdate _questListUpdate = null!;

    /// <summary>Shrinks to its pivot, where the tracker's button lies.</summary>
    [Authored]
    [Required]
    private Transform _content = null!;

    /// <summary>Holds the button and the panel, and becomes as narrow as the button: so this one stands at the screen's edge, whichever end is its own.</summary>
    [Authored]
    [Required]
    private RectTransform _frame = null!;

    [Authored]
    private float _narrowsBy;

    [Authored]
    private float _animationDuration = 0.3f;

    [Authored]
    private float _animationOpenDuration = 0.3f;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    private Tween? _tempQuestDisplaySequence;
    private Tween? _questListOpenCloseSequence;

    /// <summary>The latest news of another quest that came while the tracker was out of view.</summary>
    private Quest2.TaskChangedEvent? _missed;

    private Quests2Controller Quests => _userManager.LocalUser.Quests2;

    private bool IsOpen => _storageParametersManager.GetValueOrDefault(_questListOpenParameter);

    /// <summary>Names in its lines may have changed in the window that covered it.</summary>
    public override void Show(bool instantTransition = false)
    {
        base.Show(instantTransition);
        _questListCurrent.RewriteTasks();
    }

    public void Open(bool animate = true, bool force = false) => Fold(isOpen: true, animate, force);

    public void Close(bool animate = true, bool force = false) => Fold(isOpen: false, animate, force);

    public void ToggleOpen() => Fold(!IsOpen, animate: true, force: false);

    protected override void OnStart()
    {
        if (_userManager.LocalUser is not { IsLoaded: true })
        {
            _content.SceneObject.ActiveSelf = false;
            return;
        }

        _questListUpdate.SceneObject.ActiveSelf = false;
        // Set before Initialize, which calls it when the current quest is no longer active, none
        // is to follow it and no other is found.
        _questListCurrent.OnEmptyQuestList = () => Close();
        _questListCurrent.Initialize();
        this.Listen<Quest2.ChangedEvent>(OnQuestChanged);
        this.Listen<Quest2.TaskChangedEvent>(OnTaskChanged);
        this.Listen<Animal.ActiveChangedEvent>(_ => _questListCurrent.Refresh());
        this.Listen<Localization.ChangedEvent>(_ => _questListCurrent.Refresh());

        // It stays as the player left it. Before the first quest there is nothing to unfold it for.
        var wasLeft = _storageParametersManager.TryGetValue(_questListOpenParameter, out var isOpen);
        // Forced, because the stored value may already equal the wanted one, and Fold would then
        // return without bringing the content into line with it.
        Fold(isOpen && (wasLeft || Quests.GetCurrentQuest() is not null), animate: false, force: true);
    }

    protected override void OnStep()
    {
        if (!IsVisibleAndStatic)
        {
            return;
        }

        while (_updates.TryDequeue(out var changed))
        {
            Apply(changed);
        }

        // By now the quest may be over, or the one that is followed.
        if (_missed is { } missed && Quests.IsQuestActive(missed.Quest) && Quests.GetCurrentQuest() is { } current && current != missed.Quest)
        {
            ShowTaskUpdate(missed);
        }

        // Cleared whether or not it was shown, so news that no longer fits is dropped instead of
        // turning up later.
        _missed = null;
    }

    private void OnQuestChanged(Quest2.ChangedEvent changed)
    {
        var quest = changed.Quest;
        switch (changed.Type)
        {
            // The guard does work of its own: QuestStarted makes the quest the followed one if
            // there is none. Hidden is tested first to keep hidden quests from being followed that
            // way.
            case Quest2.ChangedEvent.EventType.Started when !quest.Hidden && _questListCurrent.QuestStarted(quest):
                Open();
                break;
            case Quest2.ChangedEvent.EventType.Finished or Quest2.ChangedEvent.EventType.Reset:
                _questListCurrent.QuestFinished(quest);
                break;
            // The changed quest is only the occasion to look; NextQuest may pick another one.
            case Quest2.ChangedEvent.EventType.Changed when Quests.GetCurrentQuest() is null && !Quests.IsQuestFinished(quest):
                _questListCurrent.NextQuest();
                break;
            // A quest already shown is skipped, as SetQuest would clear the panel and cut off
            // finished lines that are still leaving.
            case Quest2.ChangedEvent.EventType.Selected when !_questListCurrent.IsQuest(quest):
                _questListCurrent.SetQuest(quest);
                break;
        }
    }

    /// <summary>
    /// News of another quest counts if its task is no counter, or if the count rose: from 2 to 3 is
    /// shown, from 3 to 2 is not.
    /// </summary>
    private void OnTaskChanged(Quest2.TaskChangedEvent changed)
    {
        if (changed.Quest.Hidden)
        {
            return;
        }

        // Having no current quest also leads here: a finished quest is no longer current, yet the
        // panel may still show it while its last lines leave.
        if (Quests.GetCurrentQuest() is not { } current || current == changed.Quest)
        {
            // Completed rather than stopped, as the popup's OnComplete is what brings the current
            // panel back for this update.
            _tempQuestDisplaySequence?.Complete();
            _updates.Enqueue(changed);
            // Applies the update at once if the tracker is in view; otherwise it waits in the
            // queue, behind earlier ones.
            OnStep();
        }
        else if (changed.Task is not Quest2CounterTaskAsset counter || changed.PreviousIntValue < counter.Value)
        {
            if (IsVisibleAndStatic)
            {
                ShowTaskUpdate(changed);
            }
            else
            {
                _missed = changed;
            }
        }
    }

    private void Apply(Quest2.TaskChangedEvent changed)
    {
        // The panel may have moved on to another quest while the update waited; such an update is
        // dropped without unfolding the tracker.
        if (_questListCurrent.IsQuest(changed.Quest))
        {
            Open();
            _questListCurrent.UpdateTask(changed.Task);
        }
    }

    private void ShowTaskUpdate(Quest2.TaskChangedEvent changed)
    {
        Open();
        // Stopped without completing, so a second piece of news starts the hold afresh and the
        // current panel does not come back in between.
        _tempQuestDisplaySequence?.Stop();
        _questListUpdate.Show(_animationDuration);
        // Must come before SetTask, which writes its line with the quest set here.
        _questListUpdate.SetQuest(changed.Quest);
        _questListUpdate.SetTask(changed.Task, Quests.IsTaskFinished(changed.Quest, changed.Task));
        _questListCurrent.Hide(_animationDuration);
        _tempQuestDisplaySequence = new TweenSequence(this).Hold(PopupSeconds).Unscaled().OnComplete(() =>
        {
            _tempQuestDisplaySequence = null;
            _questListUpdate.Hide(_animationDuration);
            _questListCurrent.Show(_animationDuration);
        });
    }

    private void Fold(bool isOpen, bool animate, bool force)
    {
        if (isOpen == IsOpen && !force)
        {
            return;
        }

        if (isOpen)
        {
            _questListCurrent.TellWhetherEmpty();
        }

        // Stored before the movement starts, so a toggle halfway through already sees the new
        // state and turns back.
        _storageParametersManager.SetValue(_questListOpenParameter, isOpen);
        _questListOpenCloseSequence?.Stop();
        // The content has to be active while it moves either way; OnComplete switches it off again
        // after folding.
        _content.SceneObject.ActiveSelf = true;
        _questListOpenCloseSequence = Tweens.Move(this, () => _content.LocalScale.X, Unfold, isOpen ? 1 : 0, _animationOpenDuration)
            .Eased(Ease.OutCubic)
            .Unscaled()
            .OnComplete(() => _content.SceneObject.ActiveSelf = isOpen);
        if (!animate)
        {
            _questListOpenCloseSequence.Complete();
        }
    }

    /// <summary>
    /// Takes 0 for folded and 1 for open. With _narrowsBy at 200, a share of 0.25 moves the frame's
    /// far edge by -150, and a share of 1 puts it back at 0.
    /// </summary>
    private void Unfold(float share)
    {
        _content.LocalScale = new Vector3(share);
        _frame.OffsetMax = new Vector2((share - 1) * _narrowsBy, 0);
    }
}
