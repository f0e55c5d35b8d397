using System.Text.Json;

namespace Bramblemane.Engine;

/// <summary>Small settings that belong to this profile on this machine, not to the player's account.</summary>
public static class Preferences
{
    private const string FileName = "preferences.json";

    private static Dictionary<string, JsonElement> _values = [];

    /// <summary>Another program still holds the file. It is asked for again at each use, and what was set meanwhile outlasts what it says.</summary>
    private static bool _isUnread;

    private static string FilePath => Path.Combine(Profile.Folder, FileName);

    private static Dictionary<string, JsonElement> Values
    {
        get
        {
            if (_isUnread)
            {
                Read(File.ReadAllBytes);
            }

            return _values;
        }
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int otherwise = 0) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetInt32() : otherwise;

    public static string GetText(string key, string otherwise = "") =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : otherwise;

    public static void Set(string key, int value) => Values[key] = JsonSerializer.SerializeToElement(value);

    public static void Set(string key, string value) => Values[key] = JsonSerializer.SerializeToElement(value);

    public static void Delete(string key) => Values.Remove(key);

    /// <summary>Writes the settings; also done when the run ends.</summary>
    public static void Flush()
    {
        var values = Values;
        if (_isUnread)
        {
            return;
        }

        try
        {
            SafeFile.WriteAllText(FilePath, JsonSerializer.Serialize(values));
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            EngineLog.Warning($"The preferences cannot be written: {exception.Message}");
        }
    }

    internal static void Load()
    {
        _values = [];
        Read(SafeFile.ReadAllBytes);
        if (_isUnread)
        {
            EngineLog.Warning("The preferences cannot be opened yet.");
        }
    }

    private static void Read(Func<string, byte[]> read)
    {
        try
        {
            _isUnread = false;
            if (!File.Exists(FilePath))
            {
                return;
            }

            // Not by the serializer, whose first use would keep the window waiting.
            foreach (var property in JsonElement.Parse(read(FilePath)).EnumerateObject())
            {
                _values.TryAdd(property.Name, property.Value);
            }
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            EngineLog.Warning($"The preferences cannot be read and start afresh: {exception.Message}");
            SafeFile.Replace(FilePath, FilePath + ".damaged");
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            _isUnread = true;
        }
    }
}
