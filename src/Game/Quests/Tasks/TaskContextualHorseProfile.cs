namespace Bramblemane.Game;

/// <summary>Whichever horse the player has chosen for a task of a quest.</summary>
public sealed class TaskContextualHorseProfile : ActorProfile
{
    private readonly Injected<UserManager> _userManager = new();
    private readonly Injected<ObjectScreenshotterManager> _objectScreenshotterManager = new();

    /// <summary>How the picture of that horse is taken; null when there is no such horse.</summary>
    public BaseScreenshotterAsset? ScreenshotByTask(Quest2BaseTaskAsset task)
    {
        var user = _userManager.Required.LocalUser;
        if (!user.TaskHorses.HasTask(task))
        {
            Log.W("Task:", task, "have not been setup to be used with a contextual horse actor");
            return null;
        }

        if (Screenshot is not HorseScreenshotterAsset descriptor)
        {
            Log.E(Name, " has a screenshot object that isnt of type", typeof(HorseScreenshotterAsset), ".");
            return null;
        }

        // A task remembers its horse after the player has let it go.
        return user.Horses.GetHorseBy(user.TaskHorses.GetHorseEntryIdBy(task)) is { } horse
            ? _objectScreenshotterManager.Required.GetCreateCachedBy(descriptor, horse)
            : null;
    }

    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        check.Require(Screenshot is HorseScreenshotterAsset, nameof(Screenshot), $"must be a {nameof(HorseScreenshotterAsset)}");
    }
}
