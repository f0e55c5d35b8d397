/*
 * Plays two tween sequences over one row of cells. Setup spawns a cell for each reward at zero
 * scale and lets a sequence set them up in turn, each setup starting the cell's own pop-in. OnTap,
 * which is also the back button's action, stops that sequence, shrinks the cells in the same
 * order, fades the window out and closes it.
 */
namespace Bramblemane.Game;

/// <summary>Celebrates a finished quest: its rewards pop in one after the other, and out again at a tap.</summary>
public sealed class QuestFinishedWindow : Window
{
    private const float FadeSeconds = 0.2f;

    private readonly List<UIQuestRewardItem> _cells = [];

    [Sibling]
    private CanvasGroup _group = null!;

    [Authored]
    [Required]
    private QuestTitle _textQuestName = null!;

    [Authored]
    [Required]
    private Transform _rewardsParent = null!;

    [Authored]
    [Required]
    private Template _questRewardItem = null!;

    [Authored]
    private float _firstRewardAfter = 0.45f;

    [Authored]
    private float _staggerRewardSpawnBy = 0.1f;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    private Tween? _spawning;
    private double _timeToClose;

    public void Setup(Quest2Asset quest)
    {
        _textQuestName.Show(quest);
        Spawn(UIQuestRewardItem.SetupsFor(quest, animateShow: true));
    }

    /// <summary>Lets a designer see how that many rewards look.</summary>
    public void AddTestRewards(int amount) => Spawn(Enumerable.Repeat<Action<UIQuestRewardItem>>(cell => cell.Setup(100, animateShow: true), amount));

    public override void Initialize()
    {
        CanCloseWithBackButtonAction = OnTap;
        _timeToClose = Clock.UnscaledTime + _dialogueManager.ClickCooldown;
        _group.Alpha = 0;
        _group.FadeTo(1, FadeSeconds);
    }

    public void OnTap()
    {
        if (Clock.UnscaledTime < _timeToClose)
        {
            return;
        }

        // The clock never reaches infinity, so further taps return above and the hiding starts
        // only once.
        _timeToClose = double.PositiveInfinity;
        // Cells whose turn has not come stay at zero scale instead of popping up during the
        // hiding.
        _spawning?.Stop();
        var hiding = new TweenSequence(this).Unscaled();
        foreach (var (index, cell) in _cells.Index())
        {
            // With a stagger of 0.1, the first three cells start to shrink at 0, 0.1 and 0.2
            // seconds.
            hiding.Insert(index * _staggerRewardSpawnBy, cell.AnimateHide());
        }

        hiding.Append(_group.FadeTo(0, FadeSeconds)).OnComplete(Close);
    }

    private void Spawn(IEnumerable<Action<UIQuestRewardItem>> setups)
    {
        // A sequence still running would otherwise go on to set up cells that are removed here.
        _spawning?.Stop();
        _cells.Clear();
        _rewardsParent.ClearChildren();
        var spawning = new TweenSequence(this).Hold(_firstRewardAfter).Unscaled();
        foreach (var setup in setups)
        {
            // All have their place in the row from the beginning.
            var cell = _questRewardItem.Instantiate(_rewardsParent).Require<UIQuestRewardItem>();
            cell.Transform.LocalScale = Vector3.Zero;
            _cells.Add(cell);
            // With 0.45 and 0.1, the first three setups run at 0.45, 0.55 and 0.65 seconds.
            spawning.Call(() => setup(cell)).Hold(_staggerRewardSpawnBy);
        }

        _spawning = spawning;
    }
}
