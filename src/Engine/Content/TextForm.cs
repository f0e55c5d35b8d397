using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>Reads value types written as one text, through their own <see cref="IParsable{T}"/>.</summary>
internal static class TextForm
{
    private delegate bool Parser(string text, out object? value);

    private static readonly ConcurrentDictionary<Type, Parser?> Parsers = new();

    /// <summary>Whether content writes such values as one text; they never change, so that copies can share them.</summary>
    public static bool Applies(Type type) => Parsers.GetOrAdd(type, Create) is not null;

    public static bool TryParse(Type type, string text, out object? value)
    {
        value = null;
        return Parsers.GetOrAdd(type, Create) is { } parse && parse(text, out value);
    }

    private static Parser? Create(Type type)
    {
        var isParsable = type.GetInterfaces().Any(contract =>
            contract.IsGenericType && contract.GetGenericTypeDefinition() == typeof(IParsable<>)
            && contract.GetGenericArguments()[0] == type);
        return isParsable
            ? typeof(TextForm).GetMethod(nameof(Parse), BindingFlags.NonPublic | BindingFlags.Static)!
                .MakeGenericMethod(type).CreateDelegate<Parser>()
            : null;
    }

    private static bool Parse<T>(string text, out object? value)
        where T : IParsable<T>
    {
        var isRead = T.TryParse(text, CultureInfo.InvariantCulture, out var parsed);
        value = parsed;
        return isRead;
    }
}
