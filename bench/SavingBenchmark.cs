using System.Collections;
using System.Reflection;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>The part of a save that the player could feel: reading the changed models on the game's own thread.</summary>
public sealed class SavingBenchmark : Benchmark
{
    /// <summary>After a hundred hours nobody has more of anything than this, and most have less of most.</summary>
    private const int EntriesInModel = 150;
    private const int EntriesInEntry = 8;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfEmptyScene();
        var models = new UserDataFileObjectStorage();
        FillFields(models, EntriesInModel);
        var group = new MonitorUserDataFileObjectStorage(models);
        yield return new Figure("saving everything a rich player has, game's thread", 2, Median(200, () =>
        {
            group.MarkAll();
            group.Serialize();
            group.Unlock();
        }));
        group.MarkAll();
        group.Serialize();
        yield return new Figure("size of that save", 1000, group.BuildAndGet().Length / 1024.0, "KB");
    }

    /// <summary>Fills whatever a model has room for, so that models added later are measured too.</summary>
    private static void FillFields(object target, int entries)
    {
        foreach (var field in target.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            field.SetValue(target, Make(field.FieldType, entries) ?? field.GetValue(target));
        }
    }

    private static object? Make(Type type, int entries)
    {
        if (type == typeof(string))
        {
            return Guid.NewGuid().ToString();
        }

        if (type.IsEnum || type.IsPrimitive)
        {
            return type == typeof(int) ? Random.Shared.Next() : type == typeof(long) ? Random.Shared.NextInt64() : Activator.CreateInstance(type);
        }

        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, EntriesInEntry);
            for (var index = 0; index < array.Length; index++)
            {
                array.SetValue(Make(type.GetElementType()!, EntriesInEntry), index);
            }

            return array;
        }

        if (!type.IsValueType && type.GetConstructor([]) is null)
        {
            return null;
        }

        var made = Activator.CreateInstance(type)!;
        switch (made)
        {
            case IDictionary dictionary:
                var pair = TypesOf(type, typeof(IDictionary<,>));
                for (var index = 0; index < entries; index++)
                {
                    dictionary[Make(pair[0], EntriesInEntry)!] = Make(pair[1], EntriesInEntry);
                }

                break;
            case IList list:
                for (var index = 0; index < entries; index++)
                {
                    list.Add(Make(TypesOf(type, typeof(IList<>))[0], EntriesInEntry));
                }

                break;
            default:
                FillFields(made, entries);
                break;
        }

        return made;
    }

    private static Type[] TypesOf(Type type, Type contract) => type.GetInterfaces()
        .First(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == contract).GetGenericArguments();
}
