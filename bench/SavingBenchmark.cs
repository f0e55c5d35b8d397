using System.Collections;
using System.Diagnostics;
using Bramblemane.Game;
using Bramblemane.Protocol;

namespace Bramblemane.Bench;

/// <summary>What a player could feel of saving: all that the game's thread does from a change until the server has the file.</summary>
public sealed class SavingBenchmark : Benchmark
{
    private const int EntriesInModel = 150;
    private const int EntriesInEntry = 8;
    private const int Rounds = 7;

    /// <summary>Longer than an upload waits for its turn.</summary>
    private const int SecondsOfRound = 12;

    /// <summary>Under test a step waits for other threads; after this pause it need not, and finds the caches cold as in play.</summary>
    private static readonly TimeSpan TimeForOtherThreads = TimeSpan.FromMilliseconds(300);

    /// <summary>The most that rules and world let a player have, by the name of the list; where nothing limits one, far more than is planned.</summary>
    private static readonly Dictionary<string, int> Most = new (int Count, string Lists)[]
    {
        // Places for 20 horses and 20 companions; a foal has 3 stages to come.
        (20, "Horses Breds NewHorses PerHorse QuestHorses Companions NewCompanions"),
        (40, "AnimalsPerId"),
        (60, "timedEvents"),

        // 235 items and the body parts; 60 quests; 9 scenes, each as large as the largest, 260 x 220 m, with a map cell for each metre.
        (300, "ItemStatusDictionary"),
        (60, "Quests"),
        (9, "DetectedCells Unlocked"),
        (260 * 220 / LevelMapView.BITMASK_SIZE, "Maps"),

        // 20 breeds, each offered all 24 treats; 6 friends and 3 tracks stay below what every other list is given.
        (20, "BreedPreferences"),
        (24, "BreedPreferences.values"),

        // A spawner of its own for every position of the world, and two for each of its animals.
        (244, "GroundLootSpawners"),
        (22, "ContainerSpawners"),
        (36, "TrapSpawners TreatThiefSpawners"),
        (2 * 37, "AnimalSpawners"),

        // Nothing limits the variables of graphs: 150 of each kind and lifetime.
        (EntriesInModel, "bools ints timers bitmasks"),
    }.SelectMany(cap => cap.Lists.Split(' ').Select(list => (list, cap.Count))).ToDictionary();

    /// <summary>Yard, kitchen and orchard in cells. Stepping stones cost little and take one cell each.</summary>
    private static readonly int[] Grids = [80 * 60, 22 * 16, 40 * 40];

    public override IEnumerable<Figure> Measure() =>
    [
        .. Measure("150 of everything", FillByRule()).Select(figure => figure with { IsOnlyShown = true }),
        .. Measure("the most a player can have", FillToTheCaps()),
    ];

    private static Figure[] Measure(string name, UserDataFileObjectStorage models)
    {
        using var run = GameRun.OfGame();
        run.Step(2);
        var (backend, storage) = (Core.Get<BackendManager>()!, Core.Get<StorageManager>()!);
        backend.RequestToken(_ => { });
        run.StepUntil(() => backend.IsConnected);
        var group = new MonitorUserDataFileObjectStorage(models);
        storage.AddFileStorageMonitor(group);

        var times = Enumerable.Range(0, Rounds).Select(_ => SaveAndUpload(run, storage, group)).Order().ToArray();

        string? stored = null;
        backend.GetFileStorage((_, text) => stored = text, group.Identifier);
        run.StepUntil(() => stored == File.ReadAllText(StorageManager.GetSavePath(group.Identifier)), mostSeconds: 1, what: "that the server has the last save");
        return
        [
            new Figure($"save and upload of {name}, game's thread", 2, times[Rounds / 2]),
            new Figure("  its size, and what the server takes", WireFormat.MostRequestBytes / 1024.0, stored!.Length / 1024.0, "KB"),
        ];
    }

    /// <summary>Adds up the whole of every step in which saving or uploading begins, goes on or ends.</summary>
    private static double SaveAndUpload(GameRun run, StorageManager storage, DataCollection group)
    {
        bool IsBusy() => !storage.IsSaved || GameThread.PendingCount > 0;
        var milliseconds = 0.0;
        group.MarkAll();
        for (var step = 0; step < SecondsOfRound * Clock.StepsPerSecond; step++)
        {
            var wasBusy = IsBusy();
            Thread.Sleep(wasBusy ? TimeForOtherThreads : TimeSpan.Zero);
            var start = Stopwatch.GetTimestamp();
            run.Step();
            var taken = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            milliseconds += wasBusy || IsBusy() ? taken : 0;
        }

        return milliseconds;
    }

    private static UserDataFileObjectStorage FillByRule()
    {
        var models = new UserDataFileObjectStorage();
        FillFields(models, EntriesInModel, []);
        return models;
    }

    private static UserDataFileObjectStorage FillToTheCaps()
    {
        var models = new UserDataFileObjectStorage();
        FillFields(models, EntriesInEntry, Most);
        models.HomesteadModel.Grids = [.. Grids.Select(cells => new HomesteadModel.GridEntry
        {
            Id = Guid.NewGuid().ToString(),
            GridItemEntries = [.. Enumerable.Range(0, cells).Select(cell =>
                new HomesteadModel.GridItemEntry { Id = Guid.NewGuid().ToString(), Position = new(cell % 80, cell / 80) })],
        })];
        return models;
    }

    /// <summary>Fills whatever a model has room for, so that models added later are measured too.</summary>
    private static void FillFields(object target, int entries, Dictionary<string, int> caps)
    {
        foreach (var member in ContentMember.Of(target.GetType()))
        {
            member.Set(target, Make(member.Type, member.Name, caps.GetValueOrDefault(member.Name, entries), caps));
        }
    }

    private static object Make(Type type, string name, int entries, Dictionary<string, int> caps)
    {
        if (type == typeof(string))
        {
            return Guid.NewGuid().ToString();
        }

        if (type.IsEnum || type.IsPrimitive)
        {
            return type == typeof(int) ? Chance.Source.Next() : type == typeof(long) ? Chance.Source.NextInt64() : Activator.CreateInstance(type)!;
        }

        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, EntriesInEntry);
            for (var index = 0; index < array.Length; index++)
            {
                array.SetValue(Make(type.GetElementType()!, "", EntriesInEntry, caps), index);
            }

            return array;
        }

        var made = Activator.CreateInstance(type, nonPublic: true)!;
        switch (made)
        {
            case IDictionary dictionary:
                var pair = TypesOf(type, typeof(IDictionary<,>));
                for (var index = 0; index < entries; index++)
                {
                    dictionary[Make(pair[0], "", 0, caps)] = Make(pair[1], "", caps.GetValueOrDefault($"{name}.values", EntriesInEntry), caps);
                }

                break;
            case IList list:
                for (var index = 0; index < entries; index++)
                {
                    list.Add(Make(TypesOf(type, typeof(IList<>))[0], "", EntriesInEntry, caps));
                }

                break;
            default:
                FillFields(made, entries, caps);
                break;
        }

        return made;
    }

    private static Type[] TypesOf(Type type, Type contract) => type.GetInterfaces()
        .First(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == contract).GetGenericArguments();
}
