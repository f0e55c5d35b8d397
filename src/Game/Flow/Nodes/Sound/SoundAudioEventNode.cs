namespace Bramblemane.Game;

/// <summary>Lets an object make the sound that its own lookups have for an event.</summary>
public sealed class SoundAudioEventNode : FlowRunnerNode
{
    public Input<SceneObject> SceneObject;
    public Input<AudioEvent> Event;

    [RunnerInput]
    public void Play()
    {
        if (Event.Read() is { } audioEvent)
        {
            SceneObject.Read().OrNone()?.Get<AudioLookupPlayer>()?.PlayEvent(audioEvent);
        }
    }
}
