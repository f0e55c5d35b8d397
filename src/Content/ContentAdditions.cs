namespace Bramblemane.Engine;

/// <summary>
/// Lets an entry put its own things into another with <c>addsTo</c>: a quest into an area, a button into the HUD.
/// Maps are joined and lists continued, in the order of the files; nothing that the other entry says can be replaced.
/// </summary>
internal static class ContentAdditions
{
    public const string Field = "addsTo";

    public static ContentNode Join(ContentNode target, ContentNode addition, string entry, string path, ICollection<ContentProblem> problems)
    {
        if (target.IsNothing || addition.IsNothing)
        {
            return target.IsNothing ? addition : target;
        }

        if (target.Kind != addition.Kind || target.Kind == ContentKind.Text)
        {
            problems.Add(new ContentProblem(addition.File, addition.Line, entry, path, $"is already said in {target}"));
            return target;
        }

        if (target.Kind == ContentKind.List)
        {
            return target.Items.Concat(addition.Items).Aggregate(ContentNode.OfList(target.File, target.Line), (list, item) => list.Add(item));
        }

        var joined = target.Without(Field);
        foreach (var (field, value) in addition.Fields)
        {
            joined.Set(field, joined[field] is { } said ? Join(said, value, entry, path.Length == 0 ? field : $"{path}.{field}", problems) : value);
        }

        return joined;
    }
}
