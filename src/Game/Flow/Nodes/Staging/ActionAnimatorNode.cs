namespace Bramblemane.Game;

/// <summary>What the nodes share that let a body act something out.</summary>
public abstract class ActionAnimatorNode : FlowRunnerNode
{
    public Input<SceneObject> Owner;
    public Input<AnimatorAnimationAsset> Animation;

    [Later]
    public RunnerOutput OnFinished;

    [Output]
    public bool IsIdle => !GetAnims().IsInActionAnimation;

    [Output]
    public bool IsOneShot => GetAnims().IsInOneShot;

    [Output]
    public bool IsLooping => GetAnims().IsInLooping;

    [RunnerInput]
    public void Play()
    {
        var anims = GetAnims();
        anims.PlayAnimation(Animation.Read() ?? throw NodeError("No animation specified"));
        ContinuePortAfter(Wait.While(() => anims.IsAlive() && anims.IsInActionAnimation), OnFinished);
    }

    /// <summary>Ends what loops; what is done once is played to its end.</summary>
    [RunnerInput]
    public void Stop()
    {
        if (GetAnims() is { IsInLooping: true } anims)
        {
            anims.StopLooping();
        }
    }

    protected abstract ActionAnims GetAnims();
}
