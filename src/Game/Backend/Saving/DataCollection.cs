using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>
/// One storage group: models that are saved together. <see cref="Serialize"/> only copies those that were marked since the
/// last save; until <see cref="Unlock"/> another thread may make the text of the copies while play changes the models.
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
                _dataItems.Add(new DataItem(stored.Key, field.GetValue(models)!));
                _fileBuffer.Add(stored.Key);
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

    /// <summary>Makes the first copy of each model, the only slow one, while the player waits for the game anyway.</summary>
    public void PrepareSaving() => _dataItems.ForEach(item => Guard.Run(item.Key, item.TakeCopy));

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
            item.WasChanged = item.Monitor.IsChanged || item.Json.Length == 0;
            if (item.WasChanged)
            {
                UploadFile |= item.Monitor.DoUpload;
                item.Monitor.ClearChanged();

                // One model that cannot be written must not keep all others from the disk.
                Guard.Run(item.Key, item.TakeCopy);
            }
        }
    }

    public byte[] BuildAndGet()
    {
        if (!IsLocked)
        {
            Log.E("Serialize is NOT locked in", Id());
        }

        _fileBuffer.Update(0, Encoding.ASCII.GetBytes(DataVersion.ToString(CultureInfo.InvariantCulture)));
        foreach (var (index, item) in _dataItems.Index().Where(entry => entry.Item.WasChanged))
        {
            Guard.Run(item.Key, item.WriteCopy);
            _fileBuffer.Update(index + 1, item.Json);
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

    /// <summary>The items of this pass as the server's player data keeps them, once the text is built.</summary>
    public Dictionary<string, string> ToJsonKeyValue(Dictionary<string, string>? output = null)
    {
        output ??= [];
        foreach (var item in _dataItems.Where(item => item.WasChanged))
        {
            output[item.Key] = Encoding.UTF8.GetString(item.Json);
        }

        return output;
    }

    /// <summary>Lets everything be saved and sent again.</summary>
    public void MarkAll() => _dataItems.ForEach(item => item.Monitor.SetChanged());

    /// <summary>Takes over a decoded save text. False when it is to be validated and is older than what is here.</summary>
    public bool Deserialize(string[] fields, bool validateVersion)
    {
        var version = SaveText.VersionIn(fields);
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
            ModelJson.ReadInto(item.Model, json);
            item.Json = Encoding.UTF8.GetBytes(json);
            _fileBuffer.Update(index + 1, item.Json);
        }
        catch (JsonException exception)
        {
            SaveFiles.PutAside($"{Identifier}-{key}", Encoding.UTF8.GetBytes(json));
            Log.W($"{key} in {Id()} is damaged and keeps what it had:", exception.Message);
        }
    }

    /// <summary>One stored model.</summary>
    private sealed class DataItem(string key, object model)
    {
        private readonly Task<ModelCopy.Copier<object>> _copier = Task.Run(() => ModelCopy.For(model.GetType()));
        private object? _copy;

        public string Key => key;

        public object Model => model;

        public DataMonitor Monitor { get; } = new(key);

        /// <summary>As last serialised or loaded; empty until then.</summary>
        public byte[] Json { get; set; } = [];

        public bool WasChanged { get; set; }

        public void TakeCopy() => _copy = _copier.Result(model, _copy);

        public void WriteCopy() => Json = ModelJson.WriteUtf8(_copy!);
    }
}
