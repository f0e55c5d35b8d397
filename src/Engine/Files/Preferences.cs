using System.Text.Json;

namespace Bramblemane.Engine;

/// <summary>Small settings that belong to this profile on this machine, not to the player's account.</summary>
public static class Preferences
{
    private const string FileName = "preferences.json";

    private static Dictionary<string, JsonElement> _values = [];
    private static bool _areKnown;

    public static bool Has(string key) => _values.ContainsKey(key);

    public static int GetInt(string key, int otherwise = 0) =>
        _values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetInt32() : otherwise;

    public static string GetText(string key, string otherwise = "") =>
        _values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : otherwise;

    public static void Set(string key, int value) => _values[key] = JsonSerializer.SerializeToElement(value);

    public static void Set(string key, string value) => _values[key] = JsonSerializer.SerializeToElement(value);

    public static void Delete(string key) => _values.Remove(key);

    /// <summary>Writes the settings; also done when the run ends.</summary>
    public static void Flush()
    {
        if (!_areKnown)
        {
            return;
        }

        try
        {
            SafeFile.WriteAllText(Path.Combine(Profile.Folder, FileName), JsonSerializer.Serialize(_values));
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            EngineLog.Warning($"The preferences cannot be written: {exception.Message}");
        }
    }

    internal static void Load()
    {
        _values = [];
        _areKnown = true;
        var path = Path.Combine(Profile.Folder, FileName);
        if (!File.Exists(path))
        {
            return;
        }

        try
        {
            // Not by the serializer, whose first use would keep the window waiting.
            foreach (var property in JsonElement.Parse(SafeFile.ReadAllBytes(path)).EnumerateObject())
            {
                _values[property.Name] = property.Value;
            }
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            EngineLog.Warning($"The preferences cannot be read and start afresh: {exception.Message}");
            File.Copy(path, path + ".damaged", overwrite: true);
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            // Another program may hold them. They are there again at the next start, and this one writes nothing over them.
            _areKnown = false;
            EngineLog.Warning($"The preferences cannot be opened: {exception.Message}");
        }
    }
}
