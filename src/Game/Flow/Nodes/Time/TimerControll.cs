namespace Bramblemane.Game;

/// <summary>Acts on a stored timer that has been started before; the chain ends here.</summary>
public sealed class TimerControll : StorageParameterNode<StorageParameterTimer>
{
    /// <summary>By how many seconds <see cref="MoveTimer"/> puts the timer forward.</summary>
    public Input<float> Duration;

    [RunnerInput]
    public void Pause() => Change(timer => timer.Pause());

    [RunnerInput]
    public void UnPause() => Change(timer => timer.UnPause());

    [RunnerInput]
    public void Stop() => Change(timer => timer.Stop());

    [RunnerInput]
    public void MoveTimer()
    {
        var seconds = Duration.Read();
        Change(timer => timer.MoveTimer(seconds));
    }

    private void Change(Action<Timer> change)
    {
        var parameter = GetParameter();
        if (Storage.TryGetValue(parameter, out var timer))
        {
            change(timer);
            Storage.SetValue(parameter, timer);
        }
    }
}
