/*
 * Turns JSON into a typed Request in two passes. Strict deserialization rejects missing
 * constructor parameters and nulls where the type allows none; Check then walks the result and
 * rejects null characters, overlong texts and values that fail a validation attribute. Both passes
 * end in the same InvalidRequest error, which names the path or property.
 */
using System.ComponentModel.DataAnnotations;
using System.Reflection;
using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>Makes a request of what a game sent. Everything is checked here: nothing unexpected reaches an operation.</summary>
internal static class RequestReader
{
    private static readonly JsonSerializerOptions Strict = new(WireFormat.Options) { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    public static T Read<T>(JsonElement arguments)
        where T : Request
    {
        try
        {
            var request = arguments.Deserialize<T>(Strict);
            Check(request, typeof(T).Name);
            return request!;
        }
        catch (JsonException exception)
        {
            throw Wrong(exception.Path ?? typeof(T).Name);
        }
    }

    private static void Check(object? value, string name, bool hasOwnLength = false)
    {
        switch (value)
        {
            // Null is refused for the request itself and for array elements; a null property never
            // gets here, as its attributes alone decide on it.
            case null:
            case string text when text.Contains('\0') || (!hasOwnLength && text.Length > Request.MostTextLength):
                throw Wrong(name);
            case object?[] items:
                Array.ForEach(items, item => Check(item, name));
                break;
            // Recursion enters only types of the protocol assembly, so properties of framework
            // types are not walked.
            case not null when value.GetType().Assembly == typeof(Request).Assembly:
                Array.ForEach(value.GetType().GetProperties(), property => Check(property, property.GetValue(value)));
                break;
        }
    }

    private static void Check(PropertyInfo property, object? value)
    {
        if (property.GetCustomAttributes<ValidationAttribute>().Any(limit => !limit.IsValid(value)))
        {
            throw Wrong(property.Name);
        }

        if (value is not null)
        {
            // A MaxLength replaces the general text limit; on an array of texts it bounds the
            // count, and each element keeps the general limit.
            Check(value, property.Name, property.IsDefined(typeof(MaxLengthAttribute)));
        }
    }

    private static ServiceException Wrong(string name) => new(ServiceErrorCode.InvalidRequest, $"\"{name}\" is missing or wrong.");
}
