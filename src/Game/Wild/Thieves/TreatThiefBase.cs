namespace Bramblemane.Game;

/// <summary>Goes for a treat that rolls through its trigger volume, if it fancies it. Each thief tries once.</summary>
public abstract class TreatThiefBase : Component, ITriggerListener
{
    private TreatThrower? _lureRoller;
    private Vector3 _startingPoint;
    private bool _hasTriedToGetBait;
    private AssetDBManager.SpecialCase _baitInteraction;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Authored]
    [Required]
    private TweaktableAsset _tweaktable = null!;

    /// <summary>The number of its rows among the thieves' preferences.</summary>
    [Authored]
    private int _baitTweaktable = 1;

    [Authored]
    private float _eatingDistance = 0.5f;

    [Sibling]
    protected NavigationAgent Agent { get; private set; } = null!;

    private bool Misses => _baitInteraction == AssetDBManager.SpecialCase.Miss;

    public void OnTriggerEnter(Collider other)
    {
        if (!Enabled || other.Get<TreatThrower>() is not { } thrower || thrower == _lureRoller)
        {
            return;
        }

        var decision = IsDrivenOffBy(thrower.Treat) || _hasTriedToGetBait ? AssetDBManager.SpecialCase.Nothing : BaitInteraction(thrower.Treat);
        if (decision == AssetDBManager.SpecialCase.Nothing)
        {
            Report(World.TreatThiefEvent.Results.Ignore);
            return;
        }

        _baitInteraction = decision;
        SetBaitTarget(thrower);
    }

    /// <summary>Lets a thief answer a treat that it cannot stand, also after it has had its try.</summary>
    protected virtual bool IsDrivenOffBy(AssetDBEntryAsset treat) => false;

    /// <summary>Draws whether it leaves the treat alone, goes for it and misses, or takes it.</summary>
    protected virtual AssetDBManager.SpecialCase BaitInteraction(AssetDBEntryAsset treat)
    {
        var rows = Array.FindAll(
            _tweaktable.TreatThivesPreferences,
            row => row.Weight > 0
                && (row.Table == _baitTweaktable || row.Table == 0)
                && (row.Id == treat.Id || _assetDBManager.IsSpecialCase(row.Id) != AssetDBManager.SpecialCase.NotSpecial));
        return Weighter.Weigh(rows, row => row.Weight) is { } drawn ? _assetDBManager.IsSpecialCase(drawn.Id) : AssetDBManager.SpecialCase.Nothing;
    }

    protected virtual void SetBaitTarget(TreatThrower lureRoller) =>
        (_lureRoller, _startingPoint, _hasTriedToGetBait) = (lureRoller, Transform.Position, true);

    /// <summary>The chase is over, whoever got the treat.</summary>
    protected virtual void Return()
    {
        _lureRoller = null;
        Agent.SetDestination(_startingPoint);
    }

    protected override void OnStep()
    {
        if (_lureRoller is not { } treat)
        {
            return;
        }

        if (!treat.IsAlive() || treat.SceneObject.IsDoomed)
        {
            // Bait for thieves is gone when it lands, however near the thief has come by then.
            if (treat is { TreatEatTime: TreatThrower.ForThieves, Rolling: false })
            {
                ReportOutcome();
            }

            Return();
        }
        else if (Vector3.Distance(treat.Transform.Position, Transform.Position) >= _eatingDistance)
        {
            Agent.SetDestination(treat.Transform.Position);
        }
        else
        {
            Snatch(treat);
        }
    }

    private void Snatch(TreatThrower treat)
    {
        ReportOutcome();
        Return();
        if (!Misses)
        {
            treat.BaitFinished();
        }
    }

    private void ReportOutcome() => Report(Misses ? World.TreatThiefEvent.Results.Miss : World.TreatThiefEvent.Results.Success);

    private void Report(World.TreatThiefEvent.Results result) => EventManager<World.TreatThiefEvent>.Invoke(new(this, result));
}
