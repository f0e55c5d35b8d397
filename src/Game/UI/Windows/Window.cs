namespace Bramblemane.Game;

/// <summary>
/// What the window manager needs of every window, and what windows need that live on for a while after they were closed.
/// </summary>
internal interface IWindowInternal
{
    /// <summary>Destroys a window whose close event was raised earlier.</summary>
    void CloseSilently();

    void DispatchCloseEvent();

    void DispatchDestroyedEvent();
}

/// <summary>
/// A screen that covers the world until it is closed. It stands on the root of a template, and <see cref="UIManager"/>
/// opens it by its handle. Override <see cref="Close"/> to refuse or to close later.
/// </summary>
[OnRectangle]
public abstract class Window : Component, IWindowInternal
{
    /// <summary>Raised once, and forgets its handlers before it calls them.</summary>
    public event Action<Window>? OnWindowClosed;

    /// <summary>Raised once, and forgets its handlers before it calls them.</summary>
    public event Action? OnWindowDestroyed;

    public bool CanCloseWithBackButton { get; set; }

    /// <summary>Done by the back key in place of closing.</summary>
    public Action? CanCloseWithBackButtonAction { get; set; }

    internal bool HasClosed { get; private set; }

    /// <summary>Prepares the window for being seen; its opener has told it what to show.</summary>
    public abstract void Initialize();

    public virtual void CloseSilently() => Finish(isSilent: true);

    public virtual void DispatchCloseEvent()
    {
        var handlers = OnWindowClosed?.GetInvocationList() ?? [];
        OnWindowClosed = null;
        foreach (var handler in handlers)
        {
            Guard.Run(this, () => ((Action<Window>)handler)(this));
        }
    }

    public virtual void DispatchDestroyedEvent()
    {
        var handlers = OnWindowDestroyed?.GetInvocationList() ?? [];
        OnWindowDestroyed = null;
        foreach (var handler in handlers)
        {
            Guard.Run(this, (Action)handler);
        }
    }

    public virtual void Close() => Finish(isSilent: false);

    /// <summary>Closes also a window that would refuse to.</summary>
    internal void CloseForGood() => Finish(isSilent: false);

    /// <summary>The last work of a window. What follows the first wait goes on when the window is gone.</summary>
    protected virtual IEnumerator<Wait?> OnClose()
    {
        yield break;
    }

    private void Finish(bool isSilent)
    {
        if (HasClosed)
        {
            return;
        }

        HasClosed = true;
        (Core.Instance ?? (Component)this).StartRoutine(OnClose());
        if (!isSilent)
        {
            DispatchCloseEvent();
        }

        SceneObject.Destroy();
        DispatchDestroyedEvent();
    }
}
