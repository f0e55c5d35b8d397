namespace Bramblemane.Game;

/// <summary>Plays a sound that graphs can change and stop while it lasts.</summary>
public sealed class SoundPlayNode : FlowRunnerNode
{
    public Input<SoundEventHandle> Event;

    /// <summary>Keeps the sound for all graphs that name it; without one the sound plays to its end.</summary>
    public Input<SoundInstanceHandle> Instance;

    /// <summary>Where it sounds; without one it sounds everywhere alike.</summary>
    public Input<SceneObject> Speaker;

    public SoundLocalParameterNode[] Parameters = [];
    public STOP_MODE StopMode;

    public enum STOP_MODE
    {
        /// <summary>It is only let go of, and plays to its end.</summary>
        None,
        AllowFadeout,
        Immediate,
    }

    [Output]
    public bool IsPlaying => Instance.Read()?.Instance?.IsPlaying == true;

    [RunnerInput]
    public void Play()
    {
        if (Event.Read() is not { } handle || Sounds.Create(handle.EventName) is not { } sound)
        {
            return;
        }

        var keeper = Instance.Read();
        LetGo(keeper);
        keeper?.Instance = sound;
        foreach (var parameter in Parameters)
        {
            parameter.Apply(sound);
        }

        if (Speaker.Read().OrNone() is { } speaker)
        {
            sound.AttachTo(speaker.Transform);
        }

        sound.Start();
        if (keeper is null)
        {
            sound.Release();
        }
    }

    [RunnerInput]
    public void Stop() => LetGo(Instance.Read());

    private void LetGo(SoundInstanceHandle? keeper)
    {
        if (keeper?.Instance is not { } sound)
        {
            return;
        }

        if (StopMode != STOP_MODE.None)
        {
            sound.Stop(fadeOut: StopMode == STOP_MODE.AllowFadeout);
        }

        sound.Release();
        keeper.Instance = null;
    }
}
