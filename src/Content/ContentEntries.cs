namespace Bramblemane.Engine;

/// <summary>
/// The entries of a content folder as they were written, before anybody makes objects of them: what a file's
/// <c>every</c> shares is joined in, and <see cref="Resolve"/> joins what an entry extends. The game and its server
/// both read content through this, so that neither can know a price the other does not.
/// </summary>
public sealed class ContentEntries
{
    private readonly List<(string Name, ContentNode Node)> _entries = [];
    private ILookup<string, ContentNode>? _byName;

    public IReadOnlyList<(string Name, ContentNode Node)> All => _entries;

    /// <summary>Reads every file below <paramref name="folder"/>, and those that its pack holds, in the order of their paths.</summary>
    public static ContentEntries Load(string folder, ICollection<ContentProblem> problems)
    {
        var pack = Path.Combine(folder, ContentPack.FileName);
        var packed = File.Exists(pack) ? ContentPack.Read(pack) : [];
        return Collect(packed.Concat(ReadFiles(folder, problems)).OrderBy(root => root.File, StringComparer.Ordinal), problems);
    }

    /// <summary>The outermost map of every file below <paramref name="folder"/>.</summary>
    public static IEnumerable<ContentNode> ReadFiles(string folder, ICollection<ContentProblem> problems)
    {
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.yaml", SearchOption.AllDirectories) : [];
        Array.Sort(files, StringComparer.Ordinal);
        var read = new (ContentNode? Root, List<ContentProblem> Problems)[files.Length];
        Parallel.For(0, files.Length, position =>
        {
            var found = new List<ContentProblem>();
            var shownName = Path.GetRelativePath(folder, files[position]).Replace('\\', '/');
            read[position] = (ContentFile.Read(files[position], shownName, found), found);
        });

        foreach (var problem in read.SelectMany(file => file.Problems))
        {
            problems.Add(problem);
        }

        return read.Select(file => file.Root).OfType<ContentNode>();
    }

    public static ContentEntries Collect(IEnumerable<ContentNode> roots, ICollection<ContentProblem> problems)
    {
        var entries = new ContentEntries();
        var additions = new List<(string Name, ContentNode Node)>();
        foreach (var root in roots)
        {
            var shared = root["every"];
            foreach (var (name, node) in root.Fields)
            {
                if (name == "every")
                {
                    continue;
                }

                if (node.Kind != ContentKind.Map)
                {
                    problems.Add(new ContentProblem(node.File, node.Line, name, "", "an entry must list its fields"));
                    continue;
                }

                (node[ContentAdditions.Field] is null ? entries._entries : additions).Add((name, shared is null ? node : node.Over(shared)));
            }
        }

        foreach (var (name, addition) in additions)
        {
            entries.Join(name, addition, problems);
        }

        return entries;
    }

    /// <summary>
    /// The entry joined with all that it extends. <paramref name="withoutIdentity"/> takes the saved id off an
    /// extended entry: an id is never inherited.
    /// </summary>
    public ContentNode Resolve(string name, ContentNode node, Func<ContentNode, ContentNode> withoutIdentity, ICollection<ContentProblem> problems)
    {
        _byName ??= _entries.ToLookup(entry => entry.Name, entry => entry.Node, StringComparer.Ordinal);
        var chain = new HashSet<ContentNode> { node };
        var joined = node;
        while (joined["extends"] is { } extended)
        {
            joined = joined.Without("extends");

            if (Choose(_byName[extended.Text].Where(candidate => !chain.Contains(candidate)), joined, extended, name, "extends", problems) is not { } basis)
            {
                return joined;
            }

            chain.Add(basis);
            joined = joined.Over(withoutIdentity(basis));
        }

        return joined;
    }

    /// <summary>Of entries that share a name, the one of the same kind is meant, and then the one in the same file.</summary>
    private static ContentNode? Choose(
        IEnumerable<ContentNode> namesakes, ContentNode asker, ContentNode named, string entry, string field, ICollection<ContentProblem> problems)
    {
        var best = namesakes
            .GroupBy(candidate => (candidate["is"]?.Text == asker["is"]?.Text && asker["is"] is not null, candidate.File == named.File))
            .MaxBy(group => group.Key)?.ToArray() ?? [];
        if (best.Length == 1)
        {
            return best[0];
        }

        problems.Add(new ContentProblem(named.File, named.Line, entry, field, best.Length == 0
            ? $"there is no other entry \"{named.Text}\""
            : $"\"{named.Text}\" could be the entry in {string.Join(" or ", best.AsEnumerable())}; say its kind with \"is\""));
        return null;
    }

    private void Join(string name, ContentNode addition, ICollection<ContentProblem> problems)
    {
        var named = addition[ContentAdditions.Field]!;
        var namesakes = _entries.Where(entry => entry.Name == named.Text).Select(entry => entry.Node);
        if (Choose(namesakes, addition, named, name, ContentAdditions.Field, problems) is { } target)
        {
            var joined = ContentAdditions.Join(target, addition.Without(ContentAdditions.Field).Without("is"), name, "", problems);
            _entries[_entries.FindIndex(entry => entry.Node == target)] = (named.Text, joined);
        }
    }
}
