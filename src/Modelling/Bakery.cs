using System.Diagnostics;
using System.Reflection.Metadata;
using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Modelling;

/// <summary>
/// Makes the files of one kind that the game loads, and only those whose description or making changed. Finished files are
/// also kept in the user's own cache, so that another working copy need not bake them again.
/// </summary>
/// <param name="folder">Holds the descriptions in the content, and the files in what is baked.</param>
/// <param name="makers">The folders of code that decide how a description becomes a file.</param>
internal sealed class Bakery<T>(string folder, Func<T, string> nameFile, string[] makers, Action<T, string> make)
    where T : DataAsset
{
    private const string RecordFile = "baked.txt";
    private const int DaysKept = 30;

    /// <summary>In full: where a user has no folder, it lies in the current one, which changes while sounds are written.</summary>
    private readonly string _cache = Path.GetFullPath(
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache", "bramblemane-models"));

    private readonly byte[] _making = HashOfMaking(makers);
    private volatile bool _hasFailed;

    /// <summary>False after a mistake, which is printed as a compiler would.</summary>
    public bool Bake(string contentFolder, string bakedFolder)
    {
        var index = AssetIndex.Load(Path.Combine(contentFolder, folder));
        var problems = index.Problems.Concat(index.CheckRules()).Concat(FindTwins(index)).ToArray();
        foreach (var problem in problems)
        {
            Console.Error.WriteLine($"error: content/{folder}/{problem}");
        }

        if (problems.Length == 0)
        {
            BakeChanged(index, Directory.CreateDirectory(Path.Combine(bakedFolder, folder)).FullName);
        }

        return problems.Length == 0 && !_hasFailed;
    }

    /// <summary>Many file systems hold "daisy.model" and "Daisy.model" for one and the same file.</summary>
    private static IEnumerable<ContentProblem> FindTwins(AssetIndex index) =>
        from twins in index.All.OfType<T>().GroupBy(asset => asset.Name, StringComparer.OrdinalIgnoreCase)
        from twin in twins.Skip(1)
        select new ContentProblem(twin.Source.File, twin.Source.Line, twin.Name, "", $"differs from {twins.First().Name} only by upper and lower case");

    private void BakeChanged(AssetIndex index, string output)
    {
        var record = Path.Combine(output, RecordFile);
        var baked = File.Exists(record)
            ? File.ReadLines(record).ToDictionary(line => line[..line.LastIndexOf(' ')], line => line[(line.LastIndexOf(' ') + 1)..])
            : [];
        var wanted = index.All.OfType<T>().ToDictionary(nameFile, asset => (Asset: asset, Hash: HashOf(asset, index)));
        var changed = wanted.Where(pair => baked.GetValueOrDefault(pair.Key) != pair.Value.Hash || !File.Exists(Path.Combine(output, pair.Key))).ToArray();

        // Whoever is interrupted, or finds the disk full, may leave half a file.
        File.Delete(record);
        Directory.CreateDirectory(_cache);
        Parallel.ForEach(changed, pair => Provide(pair.Value.Asset, pair.Value.Hash, Path.Combine(output, pair.Key)));
        foreach (var file in Directory.GetFiles(output))
        {
            if (!wanted.ContainsKey(Path.GetFileName(file)))
            {
                File.Delete(file);
            }
        }

        if (!_hasFailed)
        {
            SafeFile.WriteAllText(record, string.Join('\n', wanted.Select(pair => $"{pair.Key} {pair.Value.Hash}")));
        }

        EmptyCacheOfOld();
    }

    /// <summary>Each change of their making leaves a whole set of files behind, and nobody else looks into this folder.</summary>
    private void EmptyCacheOfOld()
    {
        foreach (var file in new DirectoryInfo(_cache).GetFiles().Where(file => file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-DaysKept)))
        {
            file.Delete();
        }
    }

    private void Provide(T asset, string hash, string file)
    {
        var cached = Path.Combine(_cache, hash);

        // Another working copy may be baking the same file right now.
        var own = $"{cached}.{Environment.ProcessId}{Path.GetExtension(file)}";
        try
        {
            if (!File.Exists(cached))
            {
                var start = Stopwatch.GetTimestamp();
                make(asset, own);
                SafeFile.Replace(own, cached);
                Console.WriteLine($"  {asset.Name} baked in {Stopwatch.GetElapsedTime(start).TotalSeconds:F1} s");
            }

            File.SetLastWriteTimeUtc(cached, DateTime.UtcNow);
            File.Copy(cached, file, overwrite: true);
        }
        catch (Exception exception) when (exception is InvalidDataException || SafeFile.IsFailure(exception))
        {
            Console.Error.WriteLine($"error: content/{folder}/{asset.Source}: {asset.Name}: {exception.Message}");
            File.Delete(own);
            _hasFailed = true;
        }
    }

    /// <summary>Covers the entry and everything it names, however far.</summary>
    private string HashOf(T baked, AssetIndex index)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(_making);

        // The chance in a sound goes by its name.
        hash.AppendData(Encoding.UTF8.GetBytes(baked.Name));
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
            foreach (var named in node.Text.Length > 0 ? index.Find(node.Text, typeof(DataAsset)) : [])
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

        Add(baked);
        return Convert.ToHexString(hash.GetHashAndReset())[..32];
    }

    private static byte[] HashOfMaking(string[] makers)
    {
        var sources = SourcesOf(typeof(Program)).Concat(SourcesOf(typeof(AssetIndex)))
            .Where(source => makers.Any(source.File.Contains) && !source.File.Contains("/obj/", StringComparison.Ordinal));
        return SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(sources.Select(source => source.Hash).Order(StringComparer.Ordinal))));
    }

    /// <summary>
    /// As they were compiled, which the symbols tell. Those on disk may have been edited since, and a file kept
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
