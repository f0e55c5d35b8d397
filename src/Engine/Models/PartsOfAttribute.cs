namespace Bramblemane.Engine;

/// <summary>Marks the names of parts that belong to the model in another field of the same component.</summary>
public sealed class PartsOfAttribute(string modelField) : FieldRuleAttribute
{
    public override string? FindProblem(object owner, object value)
    {
        var model = (string)ContentMember.Find(owner.GetType(), modelField)!.Get(owner)!;
        var parts = Models.Exists(model) ? Models.Find(model)?.Parts : null;
        return parts is not null && ((string[])value).Except(parts.Select(part => part.Name)).FirstOrDefault() is { } unknown
            ? $"the model \"{model}\" has no part \"{unknown}\""
            : null;
    }
}
