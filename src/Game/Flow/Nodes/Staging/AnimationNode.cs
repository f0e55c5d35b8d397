/*
 * Play adds the clip to the owner's player if needed, starts it and leaves OnFinished to a wait,
 * while Stop halts the player and runs OnStopped at once.
 */
namespace Bramblemane.Game;

/// <summary>Plays a clip on something that has a <see cref="ClipPlayer"/>.</summary>
public sealed class AnimationNode : FlowRunnerNode
{
    public Input<SceneObject> Owner;
    public Input<PropertyClip> Clip;

    [Later]
    public RunnerOutput OnFinished;

    public RunnerOutput OnStopped;

    [Output]
    public bool IsPlaying => GetPlayer().IsPlaying;

    [RunnerInput]
    public void Play()
    {
        var clip = Clip.Read() ?? throw NodeError("Null clip");
        var player = GetPlayer();
        // The name is the key: if another clip is already held under it, that one plays and this
        // one is not added.
        if (!player.Has(clip.Name))
        {
            player.Add(clip, clip.Name);
        }

        player.Play(clip.Name);
        // IsAlive comes first so that a destroyed player ends the wait; IsPlaying covers the whole
        // player, so another clip started on it prolongs the wait.
        ContinuePortAfter(Wait.While(() => player.IsAlive() && player.IsPlaying), OnFinished);
    }

    [RunnerInput]
    public void Stop()
    {
        GetPlayer().Stop();
        ExecutePort(OnStopped);
    }

    private ClipPlayer GetPlayer() => GetComponent<ClipPlayer>(Owner, "Could not get Owner", "Could not get a Animation component on target");
}
