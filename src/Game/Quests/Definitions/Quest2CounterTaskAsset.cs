namespace Bramblemane.Game;

/// <summary>A task that is done so many times. With an amount it keeps its count by itself; else two storage parameters hold count and target.</summary>
public sealed class Quest2CounterTaskAsset : Quest2BaseTaskAsset
{
    private const string NoValue = "Storage Parameter isn't set.";
    private const string NoTarget = "Target Storage Parameter isn't set.";

    private readonly Injected<StorageParametersManager> _parameters = new();

    [Authored]
    private StorageParameterInt? _value;

    [Authored]
    private StorageParameterInt? _targetValue;

    private StorageParameterInt? _ownValue;
    private StorageParameterBitmask? _counted;

    /// <summary>Counting on after the target is reached does not show.</summary>
    public bool CapValueAtTarget = true;

    public override bool ActorIsQuestObjective => true;

    public string StorageParameterGUID => Counter?.Id ?? "";

    public int Value => CapValueAtTarget ? Math.Min(Read(Counter, NoValue), Target) : Read(Counter, NoValue);

    public int Target => Amount > 0 ? Amount : Read(_targetValue, NoTarget);

    public bool IsReached => Value >= Target;

    private StorageParameterInt? Counter =>
        _value ?? (Amount > 0 ? _ownValue ??= new() { Guid = Guid, Storage = StorageParameterStorageType.Permanent } : null);

    /// <summary>Which of its several places or things were counted.</summary>
    private StorageParameterBitmask Counted => _counted ??= new() { Guid = Guid, Storage = StorageParameterStorageType.Permanent };

    public bool HasCounted(int number) => StorageParameterBitmask.IsSet(_parameters.Required.GetValueOrDefault(Counted), number);

    /// <summary>Counts one more; with a number, only the first time that it comes.</summary>
    public void Count(int? number = null)
    {
        if (number is { } bit)
        {
            if (HasCounted(bit))
            {
                return;
            }

            _parameters.Required.SetValue(Counted, StorageParameterBitmask.SetBit(_parameters.Required.GetValueOrDefault(Counted), bit));
        }

        SetCount(Value + 1);
    }

    public void SetCount(int count)
    {
        if (Counter is { } counter && count != Read(counter, NoValue))
        {
            _parameters.Required.SetValue(counter, count);
        }
    }

    public override void Reset()
    {
        if ((ClearOnReset || _value is null) && Counter is { } counter)
        {
            _parameters.Required.ClearValue(counter);
            _parameters.Required.ClearValue(Counted);
        }
    }

    protected override void Check(ContentCheck check)
    {
        check.Require(Counter is not null, "value", NoValue);
        check.Require(_targetValue is not null || Amount > 0, "targetValue", NoTarget);
    }

    private int Read(StorageParameterInt? parameter, string whenMissing)
    {
        if (parameter is null)
        {
            Log.OE(this, whenMissing);
            return 0;
        }

        return _parameters.Required.GetValueOrDefault(parameter);
    }
}
