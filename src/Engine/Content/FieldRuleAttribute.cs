namespace Bramblemane.Engine;

/// <summary>A rule for the value of an authored field, which only the content check applies.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class FieldRuleAttribute : Attribute
{
    /// <summary>What is wrong with the value that <paramref name="owner"/> has there, or null.</summary>
    public abstract string? FindProblem(object owner, object value);
}
