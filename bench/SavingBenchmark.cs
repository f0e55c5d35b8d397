using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>The part of a save that the player could feel: reading the changed models on the game's own thread.</summary>
public sealed class SavingBenchmark : Benchmark
{
    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfEmptyScene();
        var models = new RichPlayer();
        var group = new RichGroup(models);
        yield return new Figure("saving everything of a rich player, on the game's thread", 2, Median(200, () =>
        {
            group.MarkAll();
            group.Serialize();
            group.Unlock();
        }));
        group.MarkAll();
        group.Serialize();
        yield return new Figure("size of that save", 1000, group.BuildAndGet().Length / 1024.0, "KB");
    }

    private sealed class RichGroup(RichPlayer models) : DataCollection("rich", models)
    {
        public override string Id() => "Rich";
    }

    /// <summary>The weight of a life after a hundred hours: forty animals, a full homestead, every map walked.</summary>
    private sealed class RichPlayer
    {
        [Stored("items")]
        public ItemsFileObjectModel Items = new();

        [Stored("events")]
        public TimedEventsModel Events = new();

        [Stored("animals")]
        public Animals Herd = new();

        [Stored("homestead")]
        public Homestead Homestead = new();

        [Stored("maps")]
        public Maps Maps = new();

        public RichPlayer()
        {
            for (var index = 0; index < 240; index++)
            {
                Items.ItemStatusDictionary[Guid.NewGuid().ToString()] = ItemStatus.Seen;
            }

            for (var index = 0; index < 10; index++)
            {
                Events.timedEvents.Add(new TimedEvent { tickTime = 638_000_000_000_000_000 + index, dataArray = ["Foal", "17"] });
            }

            for (var index = 0; index < 40; index++)
            {
                Herd.List.Add(new Animal { Id = index, Genes = [.. Enumerable.Range(0, 64)] });
            }

            for (var index = 0; index < 400; index++)
            {
                Homestead.Placed.Add(new Placed { X = index, Y = index / 7, Item = Guid.NewGuid().ToString() });
            }

            for (var area = 0; area < 8; area++)
            {
                Maps.Words.Add([.. Enumerable.Range(0, 256).Select(word => (word * 0x1234567L) - area)]);
            }
        }
    }

    private sealed class Animals
    {
        public List<Animal> List = [];
    }

    private sealed class Animal
    {
        public int Id;
        public string Name = "ThunderWhistle";
        public string Breed = Guid.NewGuid().ToString();
        public List<int> Genes = [];
        public int Friendship = 700;
        public long Born = 638_000_000_000_000_000;
        public FriendshipTimes Emotes = new() { [1] = 638_000_000_000_000_000, [2] = 638_000_000_000_000_000 };
    }

    private sealed class FriendshipTimes : SerializableDictionary<int, long>;

    private sealed class Homestead
    {
        public List<Placed> Placed = [];
    }

    private sealed class Placed
    {
        public int X;
        public int Y;
        public string Item = "";
    }

    private sealed class Maps
    {
        public List<List<long>> Words = [];
    }
}
