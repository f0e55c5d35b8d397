namespace Bramblemane.Game;

/// <summary>Acts out how far the way to a foal has come.</summary>
public sealed class BreedingParentsTimelineAnimator : Component
{
    [Sibling]
    private Animator _animator = null!;

    /// <summary>The animator's trigger for each step; a step without one plays nothing.</summary>
    [Authored]
    [Required]
    private Dictionary<TriggerId, string> _triggers = [];

    public enum TriggerId
    {
        Idle,
        Step1,
        Step2,
        Step3,
        Step4,
    }

    public TriggerId CurrentStep { get; private set; }

    public string? FindTrigger(TriggerId step) => _triggers.GetValueOrDefault(step);

    public void PlayStep(TriggerId step)
    {
        if (step != CurrentStep && FindTrigger(step) is { } trigger)
        {
            _animator.SetTrigger(trigger);
            CurrentStep = step;
        }
    }
}
