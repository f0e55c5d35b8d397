using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Modelling;

/// <summary>
/// Makes the model files that the game loads, and only those whose description or the kit itself changed.
/// Finished models are also kept in the machine's temporary folder, so that another working copy need not bake them again.
/// </summary>
public sealed class Bakery
{
    private const string RecordFile = "baked.txt";

    private readonly AssetIndex _index;
    private readonly string _output;
    private readonly string _sharedFolder = Path.Combine(Path.GetTempPath(), "bramblemane-models");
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
        Directory.CreateDirectory(_sharedFolder);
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
    }

    private void Provide(string name, string hash)
    {
        var shared = Path.Combine(_sharedFolder, hash);
        if (!File.Exists(shared))
        {
            var start = Stopwatch.GetTimestamp();
            var sculpture = (Sculpture)_index.Find(name, typeof(Sculpture))[0];
            try
            {
                // Another working copy may be baking the same model right now.
                var own = $"{shared}.{Environment.ProcessId}";
                sculpture.Bake().Save(own);
                File.Move(own, shared, overwrite: true);
            }
            catch (InvalidDataException exception)
            {
                Console.Error.WriteLine($"error: content/models/{sculpture.Source}: {name}: {exception.Message}");
                _hasFailed = true;
                return;
            }

            Console.WriteLine($"  {name} baked in {Stopwatch.GetElapsedTime(start).TotalSeconds:F1} s");
        }

        File.Copy(shared, FileOf(name), overwrite: true);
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

    private static byte[] HashOfKit([CallerFilePath] string thisFile = "")
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var folder = Path.GetDirectoryName(thisFile)!;
        var sources = Directory.GetFiles(folder, "*.cs", SearchOption.AllDirectories)
            .Where(file => !Path.GetRelativePath(folder, file).StartsWith("obj", StringComparison.Ordinal))
            .Concat(Directory.GetFiles(Path.Combine(folder, "../Engine/Models"), "*.cs"));
        foreach (var file in sources.Order(StringComparer.Ordinal))
        {
            hash.AppendData(File.ReadAllBytes(file));
        }

        return hash.GetHashAndReset();
    }
}
