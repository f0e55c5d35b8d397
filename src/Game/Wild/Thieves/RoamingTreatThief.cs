namespace Bramblemane.Game;

/// <summary>A thief that walks about as critters do, and that a treat it cannot stand sends running.</summary>
public class RoamingTreatThief : TreatThiefBase
{
    private float _normalSpeed;
    private float _normalAngularSpeed;

    [Sibling]
    private CritterController _critterController = null!;

    /// <summary>Its speed in a chase; 0 or less keeps the usual one.</summary>
    [Authored]
    private float _nmaSpeedOverride = -1;

    [Authored]
    private float _nmaAngularSpeedOverride = -1;

    /// <summary>In seconds.</summary>
    [Authored]
    private float _fleeingDuration = 10;

    [Authored]
    private int _chaseAnimation = 2;

    protected override bool IsDrivenOffBy(AssetDBEntryAsset treat)
    {
        if (treat.GetComponent<AssetDBTreatThiefComponent>() is not { IsRepellant: true })
        {
            return false;
        }

        _critterController.SetFleeing(_fleeingDuration);
        return true;
    }

    protected override void SetBaitTarget(TreatThrower lureRoller)
    {
        base.SetBaitTarget(lureRoller);

        // Its own whims would steer it elsewhere.
        _critterController.Enabled = false;
        _critterController.Animator?.SetAnimation(_chaseAnimation);
        (_normalSpeed, _normalAngularSpeed) = (Agent.Speed, Agent.AngularSpeed);
        Agent.Speed = _nmaSpeedOverride > 0 ? _nmaSpeedOverride : _normalSpeed;
        Agent.AngularSpeed = _nmaAngularSpeedOverride > 0 ? _nmaAngularSpeedOverride : _normalAngularSpeed;
    }

    protected override void Return()
    {
        base.Return();
        StartRoutine(CoRoamOnceBack());
    }

    private IEnumerator<Wait?> CoRoamOnceBack()
    {
        try
        {
            yield return Wait.While(() => Agent.HasPath);
        }
        finally
        {
            (Agent.Speed, Agent.AngularSpeed) = (_normalSpeed, _normalAngularSpeed);
            _critterController.Enabled = true;
        }
    }
}
