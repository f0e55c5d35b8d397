using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>The classes that content can name, by their simple names.</summary>
public static class ContentTypes
{
    private static readonly Dictionary<string, Type> ByName = new(StringComparer.Ordinal);
    private static readonly HashSet<Assembly> Known = [];

    static ContentTypes() => AddFrom(typeof(ContentTypes).Assembly);

    /// <summary>Makes all concrete classes of an assembly known; the game's own names win over the engine's.</summary>
    public static void AddFrom(Assembly assembly)
    {
        lock (Known)
        {
            if (!Known.Add(assembly))
            {
                return;
            }

            // A class of its own wins over one that is only a part of another.
            foreach (var type in assembly.GetTypes().OrderByDescending(type => type.IsNested))
            {
                if (type is { IsAbstract: false, IsClass: true, IsGenericTypeDefinition: false } && !type.Name.StartsWith('<'))
                {
                    ByName[type.Name] = type;
                }
            }
        }
    }

    /// <summary>The class of that name if it can stand where a <paramref name="basis"/> is asked for.</summary>
    public static Type? Find(string name, Type basis) =>
        ByName.TryGetValue(name, out var type) && basis.IsAssignableFrom(type) ? type : null;

    public static IEnumerable<Type> AllOf(Type basis) => ByName.Values.Where(basis.IsAssignableFrom);
}
