/*
 * Turns the events of a clip into method calls on components, through reflection. RaisePassed
 * picks the events that lie in the stretch just played, and Raise offers each to the target's
 * components in turn. Find looks up the method and reads its argument once for each component
 * type, operation and argument; Known keeps the outcome for later calls.
 */
using System.Globalization;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>
/// Lets clips call public methods of the components on the animated object by name, with a number, a text, an
/// enumeration's value or an asset. It is no error when no component has that method.
/// </summary>
public static class ClipCalls
{
    /// <summary>
    /// A null entry records a miss, so a failed search is neither repeated nor logged again while
    /// the entry stays. The component is passed in at the call, so one entry serves all instances
    /// of a type.
    /// </summary>
    private static readonly Dictionary<(Type Class, string Operation, string Argument), Action<Component>?> Known = [];

    static ClipCalls() => RunStatics.Register(Known.Clear);

    /// <summary>Makes the calls of a clip between two moments, counted in rounds of the clip.</summary>
    internal static void RaisePassed(SceneObject target, IClip clip, double last, double now)
    {
        for (var index = 0; index < clip.Events.Count; index++)
        {
            var announced = clip.Events[index];
            if (IsPassed(announced.Seconds, clip, last, now))
            {
                Raise(target, announced.Operation, announced.Argument);
            }
        }
    }

    internal static bool IsPassed(float seconds, IClip clip, double last, double now)
    {
        // The event's time as a share of the clip, to match moments counted in rounds. In a
        // looping clip of 2 seconds, an event at 0.5 has place 0.25; going from 1.2 to 1.3 takes
        // the floor from 0 to 1, so it is passed. Several rounds in one step still count once. The
        // start is left out and the end included, so an event on the border of two updates is
        // raised only in the first.
        var place = clip.Seconds <= 0 ? 0 : seconds / clip.Seconds;
        return clip.IsLoop ? Math.Floor(now - place) > Math.Floor(last - place) : place > last && place <= now;
    }

    public static void Raise(SceneObject target, string operation, string argument)
    {
        for (var index = 0; index < target.Components.Count; index++)
        {
            var component = target.Components[index];
            var key = (component.GetType(), operation, argument);
            if (!Known.TryGetValue(key, out var call))
            {
                Known.Add(key, call = Find(component.GetType(), operation, argument));
            }

            if (call is null)
            {
                continue;
            }

            try
            {
                call(component);
            }
            catch (Exception exception)
            {
                // Logged here so that the remaining components still get the call.
                EngineLog.Exception(exception, component);
            }
        }
    }

    private static Action<Component>? Find(Type type, string operation, string argument)
    {
        var method = type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .FirstOrDefault(method => method.Name == operation && method.GetParameters().Length <= 1);
        // What Component itself declares counts as missing, but an override in a derived class is
        // declared there and can be called.
        if (method is null || method.DeclaringType == typeof(Component))
        {
            return null;
        }

        // A method without parameters is called whatever the argument says.
        if (method.GetParameters() is not [var parameter])
        {
            return component => Call(method, component);
        }

        // The argument is read once, now, and later calls pass the same value again.
        if (TryRead(parameter.ParameterType, argument, out var value))
        {
            return component => Call(method, component, value);
        }

        EngineLog.Error($"A clip cannot call {type.Name}.{operation} with \"{argument}\".");
        return null;
    }

    /// <summary>
    /// Without DoNotWrapExceptions, the log in Raise would show a TargetInvocationException around
    /// the real one.
    /// </summary>
    private static void Call(MethodInfo method, Component component, params object?[] arguments) =>
        method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, arguments, null);

    private static bool TryRead(Type type, string text, out object? value)
    {
        value = null;
        if (type == typeof(string))
        {
            value = text;
            return true;
        }

        if (type.IsEnum)
        {
            return Enum.TryParse(type, text, ignoreCase: true, out value);
        }

        if (type.IsPrimitive)
        {
            try
            {
                // Reads numbers the same way under any system language: "1.5" suits a float, but
                // for an int it is a FormatException and so no match.
                value = Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
                return true;
            }
            catch (FormatException)
            {
                return false;
            }
        }

        // Whatever is left is taken as an asset's name, and the first one found is used.
        var found = Assets.Index.Find(text, type.IsAssignableTo(typeof(DataAsset)) ? type : typeof(DataAsset));
        value = found.Count > 0 ? found[0] : null;
        return found.Count > 0;
    }
}
