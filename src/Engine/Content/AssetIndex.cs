namespace Bramblemane.Engine;

/// <summary>
/// All entries of a content folder as linked objects. Each file maps entry names to their fields; <c>is</c> names the
/// class, <c>extends</c> another entry to start from, the file's <c>every</c> what all its entries share, and an entry
/// whose name begins with "_" exists only to be extended. An entry that says <c>addsTo</c> becomes part of the one it names.
/// </summary>
public sealed class AssetIndex
{
    private readonly Dictionary<string, List<DataAsset>> _byName = new(StringComparer.Ordinal);
    private readonly List<DataAsset> _all = [];
    private readonly List<ContentProblem> _problems = [];
    private HashSet<Guid>? _objectIds;

    public IReadOnlyList<DataAsset> All => _all;

    /// <summary>The persistent ids of all objects that scenes and templates describe.</summary>
    internal IReadOnlySet<Guid> ObjectIds =>
        _objectIds ??= _all.Where(asset => asset is SceneLayout or Template).Select(asset => asset.Source).Aggregate(new HashSet<Guid>(), AddObjectIds);

    /// <summary>What was found wrong while reading; see <see cref="CheckRules"/> for the rest.</summary>
    public IReadOnlyList<ContentProblem> Problems => _problems;

    public static AssetIndex Load(string folder)
    {
        var problems = new List<ContentProblem>();
        return Link(ContentEntries.Load(folder, problems), problems);
    }

    /// <summary>Makes objects of entries that were read before, with the <paramref name="problems"/> found then.</summary>
    public static AssetIndex Link(ContentEntries entries, IEnumerable<ContentProblem> problems)
    {
        var index = new AssetIndex();
        index._problems.AddRange(problems);
        index.Build(entries);
        return index;
    }

    /// <summary>Reads entries from texts, for tests and tools.</summary>
    public static AssetIndex Parse(params (string File, string Text)[] files)
    {
        var index = new AssetIndex();
        var roots = new List<ContentNode>();
        foreach (var (file, text) in files)
        {
            if (ContentFile.Read(new StringReader(text), file, index._problems) is { } root)
            {
                roots.Add(root);
            }
        }

        index.Build(ContentEntries.Collect(roots, index._problems));
        return index;
    }

    /// <summary>Every asset of that name which a <paramref name="type"/> may refer to. "file/name" tells equal names apart.</summary>
    public IReadOnlyList<DataAsset> Find(string name, Type type)
    {
        var file = "";
        if (name.LastIndexOf('/') is var slash and > 0)
        {
            file = name[..slash] + ".yaml";
            name = name[(slash + 1)..];
        }

        return _byName.TryGetValue(name, out var candidates)
            ? candidates.FindAll(asset => type.IsInstanceOfType(asset) && asset.Source.File.EndsWith(file, StringComparison.Ordinal))
            : [];
    }

    /// <summary>The rules that need the whole content: unique ids, references that must end, and each entry's own.</summary>
    public IReadOnlyList<ContentProblem> CheckRules()
    {
        var problems = new List<ContentProblem>();
        var owners = new Dictionary<object, DataAsset>();
        foreach (var asset in _all.ToArray())
        {
            var check = new ContentCheck(problems, asset);
            foreach (var member in ContentMember.Of(asset.GetType()))
            {
                if (member.IsIdentity && member.Get(asset) is { } id and not "" && !owners.TryAdd(id, asset))
                {
                    check.Problem(member.Name, $"{owners[id]} already has the id {id}");
                }

                if (member.IsAcyclic && LeadsBack(asset, member))
                {
                    check.Problem(member.Name, "leads back to the entry itself");
                }
            }

            check.ApplyFieldRules(asset);
            asset.Check(check);
        }

        return problems;
    }

    internal void AddInline(DataAsset asset) => _all.Add(asset);

    private static HashSet<Guid> AddObjectIds(HashSet<Guid> ids, ContentNode described)
    {
        for (var index = 0; index < described.Fields.Count; index++)
        {
            var (field, value) = described.Fields[index];
            if (field == nameof(PersistentId) && Guid.TryParse(value["id"]?.Text, out var id))
            {
                ids.Add(id);
            }

            AddObjectIds(ids, value);
        }

        return ids;
    }

    private static bool LeadsBack(DataAsset asset, ContentMember member)
    {
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var ahead = new Stack<object>(NextOf(asset));
        while (ahead.TryPop(out var next))
        {
            if (next == asset)
            {
                return true;
            }

            if (seen.Add(next))
            {
                NextOf(next).ToList().ForEach(ahead.Push);
            }
        }

        return false;

        IEnumerable<object> NextOf(object owner) => member.Get(owner) switch
        {
            null => [],
            System.Collections.IEnumerable several => several.OfType<object>(),
            var one => [one],
        };
    }

    private void Build(ContentEntries entries)
    {
        foreach (var (name, node) in entries.All)
        {
            if (!name.StartsWith('_') && Create(name, entries.Resolve(name, node, WithoutIdentity, _problems)) is { } asset)
            {
                Add(asset);
            }
        }

        var reader = new ContentReader(this, _problems);

        // Other entries call colours and lengths by the names that the theme gives them.
        foreach (var asset in _all.OrderBy(asset => asset is Theme ? 0 : 1).ToArray())
        {
            reader.Enter(asset.Name);
            reader.Fill(asset, asset.Source);
        }

        foreach (var asset in _all.ToArray())
        {
            Guard.Run(asset, asset.OnLoaded);
        }
    }

    private static ContentNode WithoutIdentity(ContentNode basis)
    {
        if (basis["is"] is not { } named || ContentTypes.Find(named.Text, typeof(DataAsset)) is not { } type)
        {
            // The class may stand further up the chain; "guid" is what ids are called everywhere.
            return basis.Without("guid");
        }

        foreach (var member in ContentMember.Of(type).Where(member => member.IsIdentity))
        {
            var written = basis.Fields.FirstOrDefault(pair => string.Equals(pair.Key, member.Name, StringComparison.OrdinalIgnoreCase)).Key;
            if (written is not null)
            {
                basis = basis.Without(written);
            }
        }

        return basis;
    }

    private DataAsset? Create(string name, ContentNode node)
    {
        if (node["is"] is not { } named)
        {
            _problems.Add(new ContentProblem(node.File, node.Line, name, "is", "say what kind of entry this is"));
            return null;
        }

        if (ContentTypes.Find(named.Text, typeof(DataAsset)) is not { } type)
        {
            _problems.Add(new ContentProblem(named.File, named.Line, name, "is",
                ContentTypes.ExplainMiss(named.Text, typeof(DataAsset), $"there is no kind of entry called \"{named.Text}\"")));
            return null;
        }

        var asset = (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        asset.Name = name;
        asset.Source = node;
        return asset;
    }

    private void Add(DataAsset asset)
    {
        if (!_byName.TryGetValue(asset.Name, out var namesakes))
        {
            _byName.Add(asset.Name, namesakes = []);
        }

        if (namesakes.Find(other => other.GetType() == asset.GetType()) is { } twin)
        {
            _problems.Add(new ContentProblem(asset.Source.File, asset.Source.Line, asset.Name, "", $"is written a second time, first in {twin.Source}"));
        }

        namesakes.Add(asset);
        _all.Add(asset);
    }
}
