namespace Bramblemane.Game;

/// <summary>Marks a <see cref="WindowHandle"/> whose opener expects a <typeparamref name="T"/>; the content check sees to it.</summary>
public sealed class OpensAttribute<T> : FieldRuleAttribute
    where T : class
{
    public override string? FindProblem(object owner, object value) =>
        value is WindowHandle { Template: { } template } handle && template.Pattern.Get<T>() is null ? $"{handle.Name} is no {typeof(T).Name}" : null;
}
