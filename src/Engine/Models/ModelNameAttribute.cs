namespace Bramblemane.Engine;

/// <summary>Marks a text, or a list of them, that names a model.</summary>
public sealed class ModelNameAttribute : FieldRuleAttribute
{
    public override string? FindProblem(object owner, object value)
    {
        var names = value as IEnumerable<string> ?? [(string)value];
        return names.FirstOrDefault(name => name.Length > 0 && !Models.Exists(name)) is { } unknown ? $"there is no model \"{unknown}\"" : null;
    }
}
