/*
 * Stores saved dictionaries as two parallel JSON lists and reads them back pair by pair. The
 * serializer asks the factory whether a type descends from the dictionary class; the factory then
 * builds a converter closed over that exact type, its key type and its value type. Reading first
 * takes the whole value in as a JSON element, then deserializes each pair separately, so that one
 * bad entry costs only itself. What does not fit is logged and the raw JSON handed to SaveFiles.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bramblemane.Game;

/// <summary>
/// A dictionary of the player's saved data. It is stored as two lists of equal length, "k" with the keys and "v" with the
/// values; each stored field has a class of its own that fixes both types.
/// </summary>
public class SerializableDictionary<K, V> : Dictionary<K, V>
    where K : notnull;

/// <summary>Gives the JSON of saved models the stored form of <see cref="SerializableDictionary{K,V}"/>.</summary>
public sealed class SerializableDictionaryConverter : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) => StoredTypesOf(typeToConvert) is not null;

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(
            typeof(Converter<,,>).MakeGenericType([typeToConvert, .. StoredTypesOf(typeToConvert)!]))!;

    /// <summary>
    /// Climbs the base classes, since a field's own class is usually not generic: a class derived
    /// from SerializableDictionary&lt;string, int&gt; yields [string, int]. The order matters, as
    /// CreateConverter appends these to the dictionary type to fill TDictionary, K and V.
    /// </summary>
    internal static Type[]? StoredTypesOf(Type? type)
    {
        for (; type is not null; type = type.BaseType)
        {
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(SerializableDictionary<,>))
            {
                return type.GetGenericArguments();
            }
        }

        return null;
    }

    private sealed class Converter<TDictionary, K, V> : JsonConverter<TDictionary>
        where TDictionary : SerializableDictionary<K, V>, new()
        where K : notnull
    {
        public override void Write(Utf8JsonWriter writer, TDictionary value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WritePropertyName("k");
            // A pair is held together only by its position, so keys and values must be listed from
            // the same unmodified dictionary.
            JsonSerializer.Serialize(writer, value.Keys.ToList(), options);
            writer.WritePropertyName("v");
            JsonSerializer.Serialize(writer, value.Values.ToList(), options);
            writer.WriteEndObject();
        }

        /// <summary>A damaged field must not cost the rest of the save: whole pairs are kept, the rest is reported and put aside.</summary>
        public override TDictionary Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var restored = new TDictionary();
            // Consumes the complete value before anything is judged, which leaves the reader at
            // its end whatever turns out to be damaged inside.
            var stored = JsonElement.ParseValue(ref reader);
            var keys = ListIn(stored, "k");
            var values = ListIn(stored, "v");
            if (keys is null || values is null)
            {
                ReportLoneList(stored, keys, values);
                return restored;
            }

            if (keys.Count != values.Count)
            {
                Report(stored, $"Keys and Values count mismatch: {keys.Count} / {values.Count}");
            }

            // Zip stops at the shorter list: three keys and two values restore two pairs.
            foreach (var (storedKey, storedValue) in keys.Zip(values))
            {
                try
                {
                    // A null key is passed over without a report.
                    if (storedKey.Deserialize<K>(options) is { } key)
                    {
                        // The indexer lets the last of several equal keys win, where Add would
                        // throw.
                        restored[key] = storedValue.Deserialize<V>(options)!;
                    }
                }
                catch (JsonException exception)
                {
                    Report(stored, $"Skipped a damaged entry of {typeToConvert.Name}: {exception.Message}");
                }
            }

            return restored;
        }

        /// <summary>
        /// The kind is tested first because TryGetProperty throws on anything but an object.
        /// </summary>
        private static List<JsonElement>? ListIn(JsonElement stored, string name) =>
            stored.ValueKind == JsonValueKind.Object && stored.TryGetProperty(name, out var list)
            && list.ValueKind == JsonValueKind.Array
                ? [.. list.EnumerateArray()]
                : null;

        private static void Report(JsonElement stored, string warning)
        {
            Log.W(warning);
            SaveFiles.PutAside(typeof(TDictionary).Name, Encoding.UTF8.GetBytes(stored.GetRawText()));
        }

        /// <summary>
        /// Stays silent when neither list holds an entry, as with an empty object.
        /// </summary>
        private static void ReportLoneList(JsonElement stored, List<JsonElement>? keys, List<JsonElement>? values)
        {
            if (keys is { Count: > 0 })
            {
                Report(stored, $"Keys found but no Values found. Key {typeof(K).Name} Value {typeof(V).Name} {string.Join(", ", keys)}");
            }
            else if (values is { Count: > 0 })
            {
                Report(stored, $"Keys not found but Values found. Key {typeof(K).Name} Value {typeof(V).Name} {string.Join(", ", values)}");
            }
        }
    }
}
