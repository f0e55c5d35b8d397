using System.Diagnostics;
using System.Reflection.Metadata;
using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Modelling;

/// <summary>
/// Makes the model files that the game loads, and only those whose description or the kit itself changed.
/// Finished models are also kept in the user's own cache, so that another working copy need not bake them again.
/// </summary>
public sealed class Bakery
{
    private const string RecordFile = "baked.txt";
    private const int DaysKept = 30;

    /// <summary>Of the engine, only these folders decide how a description becomes a model file.</summary>
    private static readonly string[] EngineFolders = ["/Engine/Models/", "/Engine/Mathematics/", "/Engine/Content/"];

    private readonly AssetIndex _index;
    private readonly string _output;
    private readonly string _cache = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache", "bramblemane-models");
    private readonly byte[] _kit = HashOfKit();
    private volatile bool _hasFailed;

    private Bakery(AssetIndex index, string output)
    {
        _index = index;
        _output = output;
    }

    /// <summary>Reads descriptions; null when they have mistakes, which are then printed as a compiler would.</summary>
    public static AssetIndex? Read(string descriptionFolder)
    {
        ContentTypes.AddFrom(typeof(Bakery).Assembly);
        var index = AssetIndex.Load(descriptionFolder);
        var problems = index.Problems.Concat(index.CheckRules()).Concat(FindTwins(index)).ToArray();
        foreach (var problem in problems)
        {
            Console.Error.WriteLine($"error: content/models/{problem}");
        }

        return problems.Length > 0 ? null : index;
    }

    /// <summary>Many file systems hold "daisy.model" and "Daisy.model" for one and the same file.</summary>
    private static IEnumerable<ContentProblem> FindTwins(AssetIndex index) =>
        from twins in index.All.OfType<Sculpture>().GroupBy(sculpture => sculpture.Name, StringComparer.OrdinalIgnoreCase)
        from twin in twins.Skip(1)
        select new ContentProblem(twin.Source.File, twin.Source.Line, twin.Name, "", $"differs from {twins.First().Name} only by upper and lower case");

    /// <summary>Answers the program's exit code.</summary>
    public static int Bake(string descriptionFolder, string outputFolder)
    {
        if (Read(descriptionFolder) is not { } index)
        {
            return 1;
        }

        Directory.CreateDirectory(outputFolder);
        var bakery = new Bakery(index, outputFolder);
        bakery.BakeChanged();
        return bakery._hasFailed ? 1 : 0;
    }

    private void BakeChanged()
    {
        var record = Path.Combine(_output, RecordFile);
        var baked = File.Exists(record)
            ? File.ReadLines(record).ToDictionary(line => line[..line.LastIndexOf(' ')], line => line[(line.LastIndexOf(' ') + 1)..])
            : [];
        var wanted = _index.All.OfType<Sculpture>().ToDictionary(sculpture => sculpture.Name, HashOf);
        Directory.CreateDirectory(_cache);
        var changed = wanted.Keys.Where(name => baked.GetValueOrDefault(name) != wanted[name] || !File.Exists(FileOf(name)));
        Parallel.ForEach(changed.ToArray(), name => Provide(name, wanted[name]));
        foreach (var file in Directory.GetFiles(_output, "*" + ModelFile.Extension))
        {
            if (!wanted.ContainsKey(Path.GetFileNameWithoutExtension(file)))
            {
                File.Delete(file);
            }
        }

        if (!_hasFailed)
        {
            File.WriteAllLines(record, wanted.Select(pair => $"{pair.Key} {pair.Value}"));
        }

        EmptyCacheOfOld();
    }

    /// <summary>Each change of the kit leaves a whole set of models behind, and nobody else looks into this folder.</summary>
    private void EmptyCacheOfOld()
    {
        foreach (var file in new DirectoryInfo(_cache).GetFiles().Where(file => file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-DaysKept)))
        {
            file.Delete();
        }
    }

    private void Provide(string name, string hash)
    {
        var cached = Path.Combine(_cache, hash);
        if (!File.Exists(cached))
        {
            var start = Stopwatch.GetTimestamp();
            var sculpture = (Sculpture)_index.Find(name, typeof(Sculpture))[0];
            try
            {
                // Another working copy may be baking the same model right now.
                var own = $"{cached}.{Environment.ProcessId}";
                sculpture.Bake().Save(own);
                File.Move(own, cached, overwrite: true);
            }
            catch (InvalidDataException exception)
            {
                Console.Error.WriteLine($"error: content/models/{sculpture.Source}: {name}: {exception.Message}");
                _hasFailed = true;
                return;
            }

            Console.WriteLine($"  {name} baked in {Stopwatch.GetElapsedTime(start).TotalSeconds:F1} s");
        }

        File.SetLastWriteTimeUtc(cached, DateTime.UtcNow);
        File.Copy(cached, FileOf(name), overwrite: true);
    }

    private string FileOf(string name) => Path.Combine(_output, name + ModelFile.Extension);

    /// <summary>Covers the entry and everything it names, however far.</summary>
    private string HashOf(Sculpture sculpture)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(_kit);
        var seen = new HashSet<DataAsset>();
        void Add(DataAsset asset)
        {
            if (seen.Add(asset))
            {
                AddNode(asset.Source);
            }
        }

        void AddNode(ContentNode node)
        {
            hash.AppendData(Encoding.UTF8.GetBytes($"{node.Kind} {node.Text}\n"));
            foreach (var named in node.Text.Length > 0 ? _index.Find(node.Text, typeof(DataAsset)) : [])
            {
                Add(named);
            }

            foreach (var item in node.Items)
            {
                AddNode(item);
            }

            foreach (var (field, value) in node.Fields)
            {
                hash.AppendData(Encoding.UTF8.GetBytes(field));
                AddNode(value);
            }
        }

        Add(sculpture);
        return Convert.ToHexString(hash.GetHashAndReset())[..32];
    }

    private static byte[] HashOfKit()
    {
        var own = SourcesOf(typeof(Bakery)).Where(source => !source.File.Contains("/Modelling/obj/", StringComparison.Ordinal));
        var engine = SourcesOf(typeof(ModelFile)).Where(source => EngineFolders.Any(source.File.Contains));
        return SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(own.Concat(engine).Select(source => source.Hash).Order(StringComparer.Ordinal))));
    }

    /// <summary>
    /// As they were compiled, which the symbols tell. Those on disk may have been edited since, and a model kept
    /// under their hash would be wrong in every working copy.
    /// </summary>
    private static IEnumerable<(string File, string Hash)> SourcesOf(Type member)
    {
        using var symbols = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(Path.ChangeExtension(member.Assembly.Location, ".pdb")));
        var reader = symbols.GetMetadataReader();
        return [.. reader.Documents.Select(reader.GetDocument).Select(source =>
            (reader.GetString(source.Name).Replace('\\', '/'), Convert.ToHexString(reader.GetBlobBytes(source.Hash))))];
    }
}
