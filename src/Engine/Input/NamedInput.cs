namespace Bramblemane.Engine;

/// <summary>Keys by what they are for, so that widgets and scenes can name a purpose instead of a key.</summary>
public static class NamedInput
{
    private static readonly Dictionary<string, (Key Less, Key More)> Axes = new(StringComparer.Ordinal)
    {
        ["Horizontal"] = (Key.Left, Key.Right),
        ["Vertical"] = (Key.Down, Key.Up),
    };

    private static readonly Dictionary<string, Key> Buttons = new(StringComparer.Ordinal)
    {
        ["Submit"] = Key.Enter,
        ["Cancel"] = Key.Escape,
    };

    /// <summary>-1, 0 or 1; 0 for a name nobody knows.</summary>
    public static float Axis(string name) =>
        Axes.TryGetValue(name, out var keys) ? (Input.IsHeld(keys.More) ? 1 : 0) - (Input.IsHeld(keys.Less) ? 1 : 0) : 0;

    /// <summary>Whether a button, or either end of an axis, went down in this step.</summary>
    public static bool WentDown(string name) =>
        Buttons.TryGetValue(name, out var key) ? Input.WentDown(key)
        : Axes.TryGetValue(name, out var keys) && (Input.WentDown(keys.Less) || Input.WentDown(keys.More));
}
