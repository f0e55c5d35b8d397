using System.Globalization;
using System.Reflection;
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>
/// One storage group: models that are saved together. A save serialises only what was marked since the last one, and
/// between <see cref="Serialize"/> and <see cref="Unlock"/> another thread may build the text.
/// </summary>
public abstract class DataCollection
{
    public const string KeyDataVersion = "__DV";

    private readonly List<DataItem> _dataItems = [];
    private readonly FileBuffer _fileBuffer = new(KeyDataVersion);

    /// <summary>Every field of <paramref name="models"/> that is marked <see cref="StoredAttribute"/> becomes an item.</summary>
    protected DataCollection(string fileName, object models)
    {
        Identifier = fileName;
        foreach (var field in models.GetType().GetFields().OrderBy(field => field.MetadataToken))
        {
            if (field.GetCustomAttribute<StoredAttribute>() is { } stored)
            {
                var model = field.GetValue(models)!;
                AddDataItem(stored.Key, () => ModelJson.Write(model), json => ModelJson.ReadInto(model, json)).Model = model;
            }
        }
    }

    /// <summary>Names the group's save file and its counterpart on the server.</summary>
    public string Identifier { get; }

    /// <summary>Rises with every save; tells which of two copies is newer.</summary>
    public long DataVersion { get; internal set; }

    public bool IsLocked { get; private set; }

    /// <summary>The last pass held a change that belongs on the server.</summary>
    public bool UploadFile { get; private set; }

    /// <summary>The group's name in messages.</summary>
    public abstract string Id();

    public DataMonitor MonitorOf(object model) => _dataItems.First(item => ReferenceEquals(item.Model, model)).Monitor;

    public bool HaveChangedData() => _dataItems.Exists(item => item.Monitor.IsChanged);

    public IReadOnlyList<string> ToKeys() => _dataItems.ConvertAll(item => item.Key);

    public void Serialize()
    {
        if (IsLocked)
        {
            Log.E("Seralize is locked in", Id());
        }

        IsLocked = true;
        UploadFile = false;
        foreach (var item in _dataItems)
        {
            item.Saving = DataMonitor.ChangeMode.Unchanged;
            item.WasChanged = item.Monitor.IsChanged || item.Json.Length == 0;
            if (item.WasChanged)
            {
                item.Saving = item.Monitor.Take();
                UploadFile |= (item.Saving & DataMonitor.ChangeMode.Upload) != 0;

                // One model that cannot be written must not keep all others from the disk.
                Guard.Run(item.Key, () => item.Json = item.ToJson());
            }
        }
    }

    public string BuildAndGet()
    {
        if (!IsLocked)
        {
            Log.E("Serialize is NOT locked in", Id());
        }

        _fileBuffer.Update(0, DataVersion.ToString(CultureInfo.InvariantCulture));
        for (var index = 0; index < _dataItems.Count; index++)
        {
            if (_dataItems[index].WasChanged)
            {
                _fileBuffer.Update(index + 1, _dataItems[index].Json);
            }
        }

        return _fileBuffer.Output;
    }

    public void Unlock()
    {
        if (!IsLocked)
        {
            Log.E("Serialize is NOT locked in", Id());
        }

        IsLocked = false;
    }

    /// <summary>Marks again what this pass took, because it did not reach the disk.</summary>
    public void RestoreMarks()
    {
        foreach (var item in _dataItems.Where(item => item.WasChanged))
        {
            item.Monitor.Set(item.Saving | DataMonitor.ChangeMode.Save);
        }
    }

    /// <summary>The items serialised in this pass, as the server's player data keeps them.</summary>
    public Dictionary<string, string> ToJsonKeyValue(Dictionary<string, string>? output = null)
    {
        output ??= [];
        foreach (var item in _dataItems.Where(item => item.WasChanged))
        {
            output[item.Key] = item.Json;
        }

        return output;
    }

    /// <summary>Lets everything be saved and sent again.</summary>
    public void MarkAll() => _dataItems.ForEach(item => item.Monitor.SetChanged());

    /// <summary>Takes over a decoded save text. False when it is to be validated and is older than what is here.</summary>
    public bool Deserialize(string[] fields, bool validateVersion)
    {
        var version = 0L;
        for (var index = 0; index < fields.Length; index += 2)
        {
            if (fields[index] == KeyDataVersion)
            {
                version = long.TryParse(fields[index + 1], CultureInfo.InvariantCulture, out var read) ? read : 0;
            }
        }

        if (validateVersion && version < DataVersion)
        {
            return false;
        }

        DataVersion = version;
        for (var index = 0; index < fields.Length; index += 2)
        {
            TakeOver(fields[index], fields[index + 1]);
        }

        return true;
    }

    /// <summary>Takes over records of the server's player data.</summary>
    public void Deserialize(IEnumerable<string> keys, IReadOnlyDictionary<string, PlayerRecord> records)
    {
        foreach (var key in keys)
        {
            if (records.TryGetValue(key, out var record) && record.Value.Length > 0)
            {
                TakeOver(key, record.Value);
            }
        }
    }

    private DataItem AddDataItem(string key, Func<string> toJson, Action<string> fromJson)
    {
        var item = new DataItem(key, toJson, fromJson);
        _dataItems.Add(item);
        _fileBuffer.Add(key);
        return item;
    }

    private void TakeOver(string key, string json)
    {
        var index = _dataItems.FindIndex(item => item.Key == key);
        if (index < 0)
        {
            return;
        }

        var item = _dataItems[index];
        try
        {
            item.FromJson(json);
            item.Json = json;
            _fileBuffer.Update(index + 1, json);
        }
        catch (JsonException exception)
        {
            SaveFiles.PutAside($"{Identifier}-{key}", json);
            Log.W($"{key} in {Id()} is damaged and keeps what it had:", exception.Message);
        }
    }

    /// <summary>One stored model.</summary>
    private sealed class DataItem(string key, Func<string> toJson, Action<string> fromJson)
    {
        public string Key => key;

        public Func<string> ToJson => toJson;

        public Action<string> FromJson => fromJson;

        public object? Model { get; set; }

        public DataMonitor Monitor { get; } = new(key);

        /// <summary>As last serialised or loaded; empty until then.</summary>
        public string Json { get; set; } = "";

        public bool WasChanged { get; set; }

        /// <summary>The marks that the pass under way has taken.</summary>
        public DataMonitor.ChangeMode Saving { get; set; }
    }
}
