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

    /// <summary>Reads every file below <paramref name="folder"/>, in the order of their paths.</summary>
    public static ContentEntries Load(string folder, ICollection<ContentProblem> problems)
    {
        var files = Directory.Exists(folder)
            ? Directory.GetFiles(folder, "*.yaml", SearchOption.AllDirectories).Order(StringComparer.Ordinal).ToArray()
            : [];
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

        return Collect(read.Select(file => file.Root).OfType<ContentNode>(), problems);
    }

    public static ContentEntries Collect(IEnumerable<ContentNode> roots, ICollection<ContentProblem> problems)
    {
        var entries = new ContentEntries();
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

                entries._entries.Add((name, shared is null ? node : node.Over(shared)));
            }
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

            // Where several entries share the name, the one in the same file is meant.
            var basis = _byName[extended.Text].Where(candidate => !chain.Contains(candidate))
                .OrderBy(candidate => candidate.File == extended.File ? 0 : 1).FirstOrDefault();
            if (basis is null)
            {
                problems.Add(new ContentProblem(extended.File, extended.Line, name, "extends", $"there is no other entry \"{extended.Text}\""));
                return joined;
            }

            chain.Add(basis);
            joined = joined.Over(withoutIdentity(basis));
        }

        return joined;
    }
}
