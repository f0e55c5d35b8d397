namespace Bramblemane.Game;

/// <summary>The game's variables that belong to the player wherever the player is.</summary>
public sealed class StorageModel
{
    public StorageParametersModel Storage = new();
    public StorageParametersModel Daily = new();
    public StorageParametersModel Weekly = new();

    /// <summary>How long <see cref="Daily"/> holds: another device of the player must not begin the day anew.</summary>
    public long DailyEnds;

    public long WeeklyEnds;
}

/// <summary>The game's variables that stay on this device.</summary>
public sealed class StorageModelLocal
{
    public StorageParametersModel Storage = new();
    public StorageParametersModel Daily = new();
    public long DailyEnds;
}

public class StorageView(StorageModel model, StorageModelLocal modelLocal)
{
    protected StorageModel Model => model;

    protected StorageModelLocal ModelLocal => modelLocal;

    public bool TryGetValue<T>(StorageParameter<T> parameter, out T value) =>
        parameter.ValuesIn(StoreOf(parameter)).TryGetValue(parameter.Id, out value!);

    protected StorageParametersModel StoreOf(StorageParameter parameter) => parameter.Storage switch
    {
        StorageParameterStorageType.Permanent => model.Storage,
        StorageParameterStorageType.Daily => model.Daily,
        StorageParameterStorageType.Weekly => model.Weekly,
        StorageParameterStorageType.Local => modelLocal.Storage,
        StorageParameterStorageType.LocalDaily => modelLocal.Daily,
        _ => throw new InvalidOperationException($"{parameter} is not saved: its storage is {parameter.Storage}."),
    };
}

/// <summary>
/// Keeps the variables that are saved. Only <see cref="StorageParametersManager"/> uses this; all other code asks that
/// manager.
/// </summary>
public sealed class StorageController(StorageModel model, StorageModelLocal modelLocal, DataMonitor monitor, DataMonitor monitorLocal)
    : StorageView(model, modelLocal)
{
    public void SetValue<T>(StorageParameter<T> parameter, T value)
    {
        // A timer that was read and changed is the stored one, so it always looks the same.
        if (value is Timer || !TryGetValue(parameter, out var stored) || !EqualityComparer<T>.Default.Equals(stored, value))
        {
            parameter.ValuesIn(StoreOf(parameter))[parameter.Id] = value;
            MonitorOf(parameter).SetChanged();
        }
    }

    public void ClearValue(StorageParameter parameter)
    {
        parameter.ClearIn(StoreOf(parameter));
        MonitorOf(parameter).SetChanged();
    }

    /// <summary>Forgets the day's values although the day goes on.</summary>
    public void ClearDaily()
    {
        Clear(Model.Daily, monitor);
        Clear(ModelLocal.Daily, monitorLocal);
    }

    public void ClearWeekly() => Clear(Model.Weekly, monitor);

    /// <summary>Forgets what held until a day or a week that has ended.</summary>
    public void ClearEnded(DateTime now)
    {
        var (endOfDay, endOfWeek) = (now.Date.AddDays(1).Ticks, GameWeek.EndAfter(now).Ticks);
        Clear(Model.Daily, ref Model.DailyEnds, endOfDay, monitor);
        Clear(Model.Weekly, ref Model.WeeklyEnds, endOfWeek, monitor);
        Clear(ModelLocal.Daily, ref ModelLocal.DailyEnds, endOfDay, monitorLocal);
    }

    private static void Clear(StorageParametersModel store, ref long ends, long nextEnd, DataMonitor monitor)
    {
        if (ends != nextEnd)
        {
            ends = nextEnd;
            Clear(store, monitor);
        }
    }

    private static void Clear(StorageParametersModel store, DataMonitor monitor)
    {
        store.Clear();
        monitor.SetChanged();
    }

    private DataMonitor MonitorOf(StorageParameter parameter) =>
        parameter.Storage is StorageParameterStorageType.Local or StorageParameterStorageType.LocalDaily ? monitorLocal : monitor;
}
