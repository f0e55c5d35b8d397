namespace Bramblemane.Game;

/// <summary>Walks a pet where it is sent. Only then is its agent on, so that a following pet is in nobody's way.</summary>
public class PetMover : MoverBehaviour
{
    private const int PriorityOn = 1;
    private const int PriorityOff = 10;
    private const float MostSecondsOfErrand = 10;

    [Sibling]
    private CompanionData _companionData = null!;

    public override float SpeedWalking => Breed.SpeedWalking;

    public override float SpeedRunning => Breed.SpeedRunning;

    public override float SpeedFleeing => Breed.SpeedFleeing;

    private CompanionBreed Breed => _companionData.Data!.Breed;

    public void SetMoverEnabled(bool isEnabled)
    {
        MoverEnabled = isEnabled;
        Agent.AvoidancePriority = isEnabled ? PriorityOn : PriorityOff;
    }

    public override bool WalkToPosition(Vector3 point, out Vector3 finalPosition)
    {
        SetMoverEnabled(true);
        SpeedType = MoverSpeedType.Running;
        return base.WalkToPosition(point, out finalPosition);
    }

    public override bool IsPathComplete()
    {
        var isComplete = base.IsPathComplete();
        if (isComplete)
        {
            SetMoverEnabled(false);
        }

        return isComplete;
    }

    /// <summary>Runs there, or as near as it gets in a few seconds. The routine also ends when the pet is hidden or replaced.</summary>
    public Routine RunErrand(Vector3 place) => StartRoutine(CoRunErrand(place));

    protected void Show(int animation) => Get<PetTypeA>()?.SetAnimation(animation);

    protected override void OnWake()
    {
        base.OnWake();
        SetMoverEnabled(false);
    }

    protected override void OnDisable() => Agent.Enabled = false;

    private IEnumerator<Wait?> CoRunErrand(Vector3 place)
    {
        var givesUpAt = Clock.Time + MostSecondsOfErrand;
        WalkToPosition(place, out _);
        Show(PetTypeA.IdRun);
        yield return Wait.Until(() => IsPathComplete() || Clock.Time > givesUpAt);
        SetMoverEnabled(false);
        Show(PetTypeA.IdIdle);
    }
}
