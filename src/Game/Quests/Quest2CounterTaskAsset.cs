namespace Bramblemane.Game;

/// <summary>A task that is done so many times. The story's memory keeps both the count and how many it takes.</summary>
public sealed class Quest2CounterTaskAsset : Quest2BaseTaskAsset
{
    private readonly Injected<StorageParametersManager> _parameters = new();

    [Required, Authored]
    private StorageParameterInt? _value;

    [Required, Authored]
    private StorageParameterInt? _targetValue;

    /// <summary>Counting on after the target is reached does not show, and does not keep the task from being finished.</summary>
    public bool CapValueAtTarget = true;

    public override bool ActorIsQuestObjective => true;

    public string StorageParameterGUID => _value?.Id ?? "";

    public int Value => CapValueAtTarget ? Math.Min(Read(_value), Target) : Read(_value);

    public int Target => Read(_targetValue);

    public override void Reset()
    {
        if (ClearOnReset && _value is not null)
        {
            _parameters.Get?.ClearValue(_value);
        }
    }

    private int Read(StorageParameterInt? parameter) =>
        parameter is null ? 0 : _parameters.Get?.GetValueOrDefault(parameter) ?? parameter.DefaultValue;
}
