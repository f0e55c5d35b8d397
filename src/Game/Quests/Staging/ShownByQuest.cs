namespace Bramblemane.Game;

/// <summary>
/// Shows its children from one task of a quest until another, or for good. It reads the quest's own state, so no flag can
/// get out of step with the story. Tasks are named by their descriptions.
/// </summary>
public sealed class ShownByQuest : Component, IChecksContent
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    private Quest2Asset _quest = null!;

    /// <summary>They come when this task is done. Left out, they are there from the first day.</summary>
    [Authored]
    private LocalizationKey? _after;

    /// <summary>They go when this task is done. Left out, they stay.</summary>
    [Authored]
    private LocalizationKey? _until;

    /// <summary>A task that counts places or things is done here as soon as the one of this number is counted.</summary>
    [Authored]
    private int _number = -1;

    /// <summary>The change is worth seeing, and waits until no window hides it.</summary>
    [Authored]
    private bool _isWatched;

    private bool _isStale = true;

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        foreach (var (field, key) in new[] { ("after", _after), ("until", _until) })
        {
            if (key is not null && _quest is not null && Find(key) is null)
            {
                report(field, $"describes no task of {_quest.Name}");
            }
        }
    }

    protected override void OnStart()
    {
        this.Listen<Quest2.ChangedEvent>(changed => _isStale |= changed.Quest == _quest);
        this.Listen<Quest2.TaskChangedEvent>(changed => _isStale |= changed.Quest == _quest);
        Apply();
    }

    /// <summary>Not within the events: a child may be the very thing that is finishing the task.</summary>
    protected override void OnLateStep()
    {
        if (!_isWatched || (_uiManager.IsScreenFree && !_uiManager.HasJustBeenFreed))
        {
            Apply();
        }
    }

    private void Apply()
    {
        if (!_isStale)
        {
            return;
        }

        _isStale = false;
        var isShown = (_after is null || IsDone(_after)) && (_until is null || !IsDone(_until));
        foreach (var child in Transform.Children)
        {
            child.SceneObject.ActiveSelf = isShown;
        }
    }

    private bool IsDone(LocalizationKey key)
    {
        // The authors' tools load areas without a player.
        if (_userManager.LocalUser is not { IsLoaded: true } user)
        {
            return false;
        }

        var task = Find(key)!;
        return user.Quests2.IsTaskFinished(_quest, task) || (_number >= 0 && task is Quest2CounterTaskAsset counter && counter.HasCounted(_number));
    }

    private Quest2BaseTaskAsset? Find(LocalizationKey key) => _quest.Tasks.Find(task => task.DescriptionKey == key.Key);
}
