namespace Bramblemane.Engine;

/// <summary>Hands events to the components of scene objects that have a handler for them.</summary>
public static class Messages
{
    /// <summary>Calls every enabled handler on the object; false when it has none.</summary>
    public static bool Send<THandler, TEvent>(SceneObject? target, TEvent sent, Action<THandler, TEvent> call)
        where THandler : class
    {
        if (!target.IsAlive() || !target.IsActive)
        {
            return false;
        }

        var isHandled = false;
        for (var index = 0; index < target.Components.Count; index++)
        {
            if (target.Components[index] is not { IsActiveAndEnabled: true } component || component is not THandler handler)
            {
                continue;
            }

            isHandled = true;
            try
            {
                call(handler, sent);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, component);
            }
        }

        return isHandled;
    }

    /// <summary>Sends to the nearest object upwards that has a handler, and answers that object.</summary>
    public static SceneObject? SendUp<THandler, TEvent>(SceneObject? start, TEvent sent, Action<THandler, TEvent> call)
        where THandler : class
    {
        var handler = FindHandler<THandler>(start);
        return Send(handler, sent, call) ? handler : null;
    }

    /// <summary>The nearest object upwards with an enabled handler.</summary>
    public static SceneObject? FindHandler<THandler>(SceneObject? start)
        where THandler : class
    {
        if (!start.IsAlive())
        {
            return null;
        }

        for (var current = start.Transform; current is not null; current = current.Parent)
        {
            var components = current.SceneObject.Components;
            for (var index = 0; index < components.Count; index++)
            {
                if (components[index] is THandler && components[index].IsActiveAndEnabled)
                {
                    return current.SceneObject;
                }
            }
        }

        return null;
    }
}
