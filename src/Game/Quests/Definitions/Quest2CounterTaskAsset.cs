namespace Bramblemane.Game;

/// <summary>A task that is done so many times. The story's memory keeps both the count and how many it takes.</summary>
public sealed class Quest2CounterTaskAsset : Quest2BaseTaskAsset
{
    private const string NoValue = "Storage Parameter isn't set.";
    private const string NoTarget = "Target Storage Parameter isn't set.";

    private readonly Injected<StorageParametersManager> _parameters = new();

    [Authored]
    private StorageParameterInt? _value;

    [Authored]
    private StorageParameterInt? _targetValue;

    /// <summary>Counting on after the target is reached does not show.</summary>
    public bool CapValueAtTarget = true;

    public override bool ActorIsQuestObjective => true;

    public string StorageParameterGUID => _value?.Id ?? "";

    public int Value => CapValueAtTarget ? Math.Min(Read(_value, NoValue), Target) : Read(_value, NoValue);

    public int Target => Read(_targetValue, NoTarget);

    public bool IsReached => Value >= Target;

    public override void Reset()
    {
        if (ClearOnReset && _value is not null)
        {
            _parameters.Required.ClearValue(_value);
        }
    }

    protected override void Check(ContentCheck check)
    {
        check.Require(_value is not null, "value", NoValue);
        check.Require(_targetValue is not null, "targetValue", NoTarget);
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
