namespace Bramblemane.Engine;

/// <summary>A rule for the value of an authored field, which only the content check applies.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class FieldRuleAttribute : Attribute
{
    /// <summary>What is wrong with the value, or null.</summary>
    public abstract string? FindProblem(object value);
}
