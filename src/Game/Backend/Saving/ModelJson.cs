using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bramblemane.Game;

/// <summary>
/// Writes the player's models by field name and reads them back into the objects that hold the defaults: what a save
/// lacks or has damaged keeps its default, lists are replaced, records inside records are read in place.
/// </summary>
public static class ModelJson
{
    private static readonly ConcurrentDictionary<Type, Dictionary<string, FieldInfo>> FieldsByType = new();

    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new SerializableDictionaryConverter() },
    };

    public static string Write(object model) => JsonSerializer.Serialize(model, model.GetType(), Options);

    /// <summary>Throws a <see cref="JsonException"/> for a text that is no JSON object; nothing has changed then.</summary>
    public static void ReadInto(object model, string json)
    {
        using var document = JsonDocument.Parse(json);
        if (document.RootElement.ValueKind != JsonValueKind.Object)
        {
            throw new JsonException($"{model.GetType().Name} is no JSON object.");
        }

        ReadInto(model, document.RootElement);
    }

    private static void ReadInto(object target, JsonElement stored)
    {
        var fields = FieldsByType.GetOrAdd(target.GetType(), static type => type
            .GetFields(BindingFlags.Public | BindingFlags.Instance)
            .ToDictionary(field => field.Name));
        foreach (var member in stored.EnumerateObject())
        {
            if (member.Value.ValueKind == JsonValueKind.Null || !fields.TryGetValue(member.Name, out var field))
            {
                continue;
            }

            if (member.Value.ValueKind == JsonValueKind.Object && field.GetValue(target) is { } record && record is not (ValueType or string or IEnumerable))
            {
                ReadInto(record, member.Value);
                continue;
            }

            try
            {
                field.SetValue(target, member.Value.Deserialize(field.FieldType, Options));
            }
            catch (JsonException exception)
            {
                Log.W($"{target.GetType().Name}.{member.Name} is damaged and keeps its default:", exception.Message);
            }
        }
    }
}
