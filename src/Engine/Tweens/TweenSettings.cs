namespace Bramblemane.Engine;

/// <summary>Settings of a tween, chained to the call that creates it.</summary>
public static class TweenSettings
{
    public static T Eased<T>(this T tween, Ease ease)
        where T : Tween
    {
        tween.Ease = ease;
        return tween;
    }

    /// <summary>Waits before it begins.</summary>
    public static T After<T>(this T tween, float seconds)
        where T : Tween
    {
        tween.SetDelay(seconds);
        return tween;
    }

    /// <summary>Runs that many rounds, or without end for <see cref="Tween.Endless"/>.</summary>
    public static T Repeated<T>(this T tween, int rounds = Tween.Endless, LoopKind kind = LoopKind.Restart)
        where T : Tween
    {
        tween.Rounds = rounds;
        tween.LoopKind = kind;
        return tween;
    }

    /// <summary>Goes on while the game is paused.</summary>
    public static T Unscaled<T>(this T tween, bool isUnscaled = true)
        where T : Tween
    {
        tween.IsUnscaled = isUnscaled;
        return tween;
    }

    /// <summary>Stands still until <see cref="Tween.Play"/>.</summary>
    public static T Paused<T>(this T tween)
        where T : Tween
    {
        tween.Pause();
        return tween;
    }

    /// <summary>Called after every change.</summary>
    public static T OnStep<T>(this T tween, Action call)
        where T : Tween
    {
        tween.Stepped += call;
        return tween;
    }

    /// <summary>Called when it arrives where it was heading: at its end, or at its beginning when it runs backwards.</summary>
    public static T OnComplete<T>(this T tween, Action call)
        where T : Tween
    {
        tween.Completed += call;
        return tween;
    }
}
