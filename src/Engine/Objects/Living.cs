using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Engine;

/// <summary>Whatever lives in a scene and can be destroyed while others still refer to it.</summary>
public abstract class Living
{
    private List<IDisposable>? _belongings;

    /// <summary>True from the end of the step in which this was destroyed; nothing may be asked of it then.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>True from the first of its last hooks on: nothing wakes it, switches it on or starts a routine on it any more.</summary>
    internal virtual bool IsEnding { get; set; }

    /// <summary>Lets <paramref name="belonging"/> end with this object: a lock it holds, a tween that moves it.</summary>
    public void Own(IDisposable belonging)
    {
        if (IsDestroyed)
        {
            belonging.Dispose();
            return;
        }

        (_belongings ??= []).Add(belonging);
    }

    public void Disown(IDisposable belonging) => _belongings?.Remove(belonging);

    internal void EndLife()
    {
        IsDestroyed = true;
        if (_belongings is not { } belongings)
        {
            return;
        }

        _belongings = null;
        foreach (var belonging in belongings)
        {
            Guard.Run(this, belonging.Dispose);
        }
    }
}

/// <summary>The one test for references that may have outlived what they point at.</summary>
public static class LivingReference
{
    /// <summary>False for null and for anything already destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this Living? living) => living is { IsDestroyed: false };

    /// <summary>The object itself while it lives, else null: <c>target.OrNone()?.Greet()</c>.</summary>
    public static T? OrNone<T>(this T? living)
        where T : Living => living.IsAlive() ? living : null;
}
