using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>The classes that content can name, by their simple names.</summary>
public static class ContentTypes
{
    private static readonly Dictionary<string, Type[]> ByName = new(StringComparer.Ordinal);
    private static readonly HashSet<Assembly> Known = [];

    static ContentTypes() => AddFrom(typeof(ContentTypes).Assembly);

    /// <summary>Makes all concrete classes of an assembly known.</summary>
    public static void AddFrom(Assembly assembly)
    {
        lock (Known)
        {
            if (!Known.Add(assembly))
            {
                return;
            }

            foreach (var type in assembly.GetTypes())
            {
                if (type is { IsAbstract: false, IsClass: true, IsGenericTypeDefinition: false } && !type.Name.StartsWith('<'))
                {
                    ByName[type.Name] = [.. ByName.GetValueOrDefault(type.Name, []), type];
                }
            }
        }
    }

    /// <summary>The one class of that name which can stand where a <paramref name="basis"/> is asked for; null when there is none, or several.</summary>
    public static Type? Find(string name, Type basis) => FindAll(name, basis) is [var only] ? only : null;

    /// <summary>Why <see cref="Find"/> found nothing.</summary>
    public static string ExplainMiss(string name, Type basis, string whenUnknown) =>
        FindAll(name, basis) is { Length: > 1 } several ? $"\"{name}\" could be {string.Join(" or ", several.AsEnumerable())}" : whenUnknown;

    public static IEnumerable<Type> AllOf(Type basis) => ByName.Values.SelectMany(types => types).Where(basis.IsAssignableFrom);

    private static Type[] FindAll(string name, Type basis) => Array.FindAll(ByName.GetValueOrDefault(name, []), basis.IsAssignableFrom);
}
