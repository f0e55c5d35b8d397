namespace Bramblemane.Game;

/// <summary>The picture beside a task: whom or what it is about.</summary>
[OnRectangle]
public sealed class QuestTaskIcon : Component
{
    [Authored]
    [Required]
    private Image _icon = null!;

    /// <summary>Lies around the picture of a person or horse.</summary>
    [Authored]
    [Required]
    private SceneObject _portraitFrame = null!;

    /// <summary>For a task that names nothing to picture.</summary>
    [Authored]
    [Required]
    private Sprite _fallback = null!;

    public void Show(Quest2BaseTaskAsset task)
    {
        var portrait = task.Actor is TaskContextualHorseProfile horse ? horse.ScreenshotByTask(task) : task.Actor?.Screenshot;
        _portraitFrame.ActiveSelf = portrait is not null;
        if (portrait is null && task.TaskItem is { } item)
        {
            _icon.ShowPictureOf(item);
        }
        else if ((portrait ?? task.IconScreenshotter) is { } descriptor)
        {
            _icon.ShowPictureOf(descriptor);
        }
        else
        {
            (_icon.Sprite, _icon.Enabled) = (task.IconHorseSkill?.Icon ?? _fallback, true);
        }
    }
}
