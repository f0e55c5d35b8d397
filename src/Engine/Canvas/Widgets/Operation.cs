/*
 * Turns a text such as a class name, a dot and a method name into a call by reflection. TryParse
 * splits the text without checking that the names exist; FindMistake checks them against the known
 * component types, and Call looks them up again at each use, starting from the widget's place in
 * the scene. Both use IsOfClass and FindMethod, so a change to either affects checking and calling
 * alike.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>
/// Names what a widget does, as content writes it: <c>ShopWindow.Close</c>, or with a fixed value <c>ShopWindow.ShowPage(2)</c>.
/// It is called on the nearest component of that class above the widget, else on the first one around it.
/// </summary>
public sealed record Operation(string ClassName, string MethodName, string? Value) : IParsable<Operation>
{
    private const BindingFlags Callable = BindingFlags.Instance | BindingFlags.Public | BindingFlags.FlattenHierarchy;

    public static Operation Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var operation) ? operation : throw new FormatException($"\"{s}\" is no operation.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out Operation result)
    {
        result = null;
        var open = s?.IndexOf('(', StringComparison.Ordinal) ?? -1;
        var name = open < 0 ? s ?? "" : s![..open];
        var dot = name.IndexOf('.', StringComparison.Ordinal);
        // Refuses a missing dot, an empty class or method name, and a bracket that is not closed
        // at the very end. The dot is sought only before the bracket, so a value such as 1.5 does
        // no harm. "ShopWindow.ShowPage(2)" gives ShopWindow, ShowPage and "2"; empty brackets
        // give an empty value, not null.
        if (dot <= 0 || dot == name.Length - 1 || (open >= 0 && !s!.EndsWith(')')))
        {
            return false;
        }

        result = new Operation(name[..dot], name[(dot + 1)..], open < 0 ? null : s![(open + 1)..^1]);
        return true;
    }

    /// <summary>Calls the operation; <paramref name="news"/> is what has happened, for methods that take it.</summary>
    public void Call(Component widget, object? news = null)
    {
        if (FindTarget(widget.Transform) is not { } target || FindMethod(target.GetType()) is not { } method)
        {
            EngineLog.Error($"There is no {this} for this widget to call.", widget);
            return;
        }

        var parameters = method.GetParameters();
        // A value written in content wins over the news. A method without parameters gets neither.
        var argument = Value is null ? news : parameters.Length > 0 ? Convert(Value, parameters[0].ParameterType) : null;
        try
        {
            // Unwrapped exceptions let the log show what the method itself threw, and catching
            // them keeps a failing operation from stopping the widget's own listeners.
            method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, parameters.Length == 0 ? null : [argument], CultureInfo.InvariantCulture);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, target);
        }
    }

    /// <summary>What is wrong with it, or null: some component class must have the method.</summary>
    public string? FindMistake()
    {
        if (ContentTypes.Find(ClassName, typeof(Component)) is { } named && FindMethod(named) is not null)
        {
            return null;
        }

        // The name may also be that of a base class, so all types that are or derive from it are
        // tried; one with the method is enough.
        var candidates = ContentTypes.AllOf(typeof(Component)).Where(IsOfClass).ToArray();
        return candidates.Length == 0 ? $"there is no component called \"{ClassName}\""
            : candidates.Any(type => FindMethod(type) is not null) ? null
            : $"{ClassName} has no public operation \"{MethodName}\" that a widget could call";
    }

    public override string ToString() => Value is null ? $"{ClassName}.{MethodName}" : $"{ClassName}.{MethodName}({Value})";

    /// <summary>
    /// Enum names match in any case, an asset is the first one found under that name or null, and
    /// the rest is converted independently of the player's culture, so "1.5" has a decimal point
    /// everywhere.
    /// </summary>
    private static object? Convert(string text, Type type) =>
        type.IsEnum ? Enum.Parse(type, text, ignoreCase: true)
        : typeof(DataAsset).IsAssignableFrom(type) ? Assets.Index.Find(text, type).FirstOrDefault()
        : System.Convert.ChangeType(text, type, CultureInfo.InvariantCulture);

    private Component? FindTarget(Transform widget)
    {
        var root = widget;
        for (var current = widget; current is not null; current = current.Parent)
        {
            root = current;
            if (current.SceneObject.Components.FirstOrDefault(component => IsOfClass(component.GetType())) is { } above)
            {
                return above;
            }
        }

        // Nothing fitted from the widget's own object up to the topmost one, so everything below
        // that one is searched, switched-off objects included.
        return root.SceneObject.GetAllInChildren<Component>(inactiveToo: true).FirstOrDefault(component => IsOfClass(component.GetType()));
    }

    private bool IsOfClass(Type? type)
    {
        for (; type is not null; type = type.BaseType)
        {
            // Compares the bare name without namespace at each step up the base classes, so
            // content that names a base class also reaches components derived from it.
            if (type.Name == ClassName)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// Overloads with two or more parameters are passed over, since Call has at most one argument
    /// to give.
    /// </summary>
    private MethodInfo? FindMethod(Type type) =>
        type.GetMethods(Callable).FirstOrDefault(method => method.Name == MethodName && method.GetParameters().Length <= 1);
}
