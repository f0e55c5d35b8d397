namespace Bramblemane.Game;

/// <summary>Plays a sound once, wherever an object goes meanwhile.</summary>
public sealed class SoundPlayOneShotAttachedNode : FlowRunnerNode
{
    public Input<SceneObject> SceneObject;
    public Input<SoundEventHandle> EventHandle;

    [RunnerInput]
    public void Play()
    {
        if (SceneObject.Read().OrNone() is { } carrier && EventHandle.Read() is { } sound)
        {
            Sounds.PlayOnce(sound.EventName, carrier.Transform);
        }
    }
}
