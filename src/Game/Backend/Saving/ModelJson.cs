using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Bramblemane.Game;

/// <summary>
/// Writes the player's models by field name and reads them back into the objects that hold the defaults: what a save
/// lacks or has damaged keeps its default, lists are replaced, records inside records are read in place. What is saved
/// of a class is what content may write of it, so that the start of a new player can be described in content.
/// </summary>
public static class ModelJson
{
    private static readonly JsonSerializerOptions Options = new()
    {
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new SerializableDictionaryConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { UseContentMembers } },
    };

    public static string Write(object model) => JsonSerializer.Serialize(model, model.GetType(), Options);

    public static byte[] WriteUtf8(object model) => JsonSerializer.SerializeToUtf8Bytes(model, model.GetType(), Options);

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
        foreach (var member in ContentMember.Of(target.GetType()))
        {
            if (!stored.TryGetProperty(member.Name, out var value) || value.ValueKind == JsonValueKind.Null)
            {
                continue;
            }

            if (value.ValueKind == JsonValueKind.Object && member.Get(target) is { } record && record is not (ValueType or string or IEnumerable))
            {
                ReadInto(record, value);
                continue;
            }

            try
            {
                member.Set(target, WithoutHoles(value.Deserialize(member.Type, Options)));
            }
            catch (JsonException exception)
            {
                Log.W($"{target.GetType().Name}.{member.Name} is damaged and keeps its default:", exception.Message);
            }
        }
    }

    /// <summary>
    /// Removes nulls from collections, which no domain saves or expects. A text becomes an empty one instead, because
    /// another list may run parallel to its own.
    /// </summary>
    private static object? WithoutHoles(object? value)
    {
        if (value is IList<string> texts)
        {
            for (var index = 0; index < texts.Count; index++)
            {
                texts[index] ??= "";
            }
        }
        else if (value is object?[] array && array.Contains(null))
        {
            return new ArrayList(Array.FindAll(array, item => item is not null)).ToArray(array.GetType().GetElementType()!);
        }
        else if (value is IList { IsFixedSize: false } list)
        {
            while (list.Contains(null))
            {
                list.Remove(null);
            }
        }
        else if (value is IDictionary map)
        {
            map.Keys.Cast<object>().Where(key => WithoutHoles(map[key]) is null).ToList().ForEach(map.Remove);
        }

        return value;
    }

    private static void UseContentMembers(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
        {
            return;
        }

        type.Properties.Clear();
        type.CreateObject = () => Activator.CreateInstance(type.Type, nonPublic: true)!;
        foreach (var member in ContentMember.Of(type.Type))
        {
            var property = type.CreateJsonPropertyInfo(member.Type, member.Name);
            property.Get = member.Get;
            property.Set = (owner, value) =>
            {
                // An older save wrote null where there is an empty default now.
                if (value is not null)
                {
                    member.Set(owner, WithoutHoles(value));
                }
            };
            type.Properties.Add(property);
        }
    }
}
