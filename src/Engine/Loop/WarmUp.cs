using System.Reflection;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>
/// Does on spare processors, while the game starts, what would otherwise hold up the step that first needs it: the runtime's
/// loading of classes and methods, the reading of models, and the pictures that all shaders share.
/// </summary>
internal static class WarmUp
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly HashSet<Assembly> Prepared = [];

    public static void Begin(Assembly game)
    {
        InBackground(() =>
        {
            NoiseTexture.WorkAhead();
            GroundDetail.WorkAhead();
        });
        InBackground(Models.ReadAll);
        if (Prepared.Add(game))
        {
            InBackground(() => Array.ForEach(AllTypes(game), Prepare));
        }
    }

    /// <summary>While the files are still being read: linking them, which one thread does alone, then finds the members of every class known.</summary>
    public static void LearnAssetClasses(Assembly game)
    {
        foreach (var type in AllTypes(game).Where(type => type.IsSubclassOf(typeof(DataAsset)) && !type.ContainsGenericParameters))
        {
            ContentMember.Of(type);
        }
    }

    private static Type[] AllTypes(Assembly game) => [.. typeof(WarmUp).Assembly.GetTypes(), .. game.GetTypes()];

    /// <summary>On a thread of its own: those of the pool carry the server's answers.</summary>
    private static void InBackground(Action work) => Task.Factory.StartNew(() => Guard.Run(nameof(WarmUp), work), TaskCreationOptions.LongRunning);

    private static void Prepare(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
        {
            return;
        }

        if (type.IsSubclassOf(typeof(Component)))
        {
            ContentMember.Of(type);
            ComponentClass.Of(type);
        }

        foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
        {
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
            {
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
