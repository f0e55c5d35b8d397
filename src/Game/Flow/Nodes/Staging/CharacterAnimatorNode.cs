namespace Bramblemane.Game;

/// <summary>Lets a person act something out.</summary>
public sealed class CharacterAnimatorNode : FlowRunnerNode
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
        var animation = Animation.Read() ?? throw NodeError("No animation specified");
        var anims = GetAnims();
        anims.PlayAnimation(animation);
        ContinuePortAfter(Wait.While(() => !anims.IsDestroyed && anims.IsInActionAnimation), OnFinished);
    }

    [RunnerInput]
    public void Stop()
    {
        if (GetAnims() is { IsInLooping: true } anims)
        {
            anims.StopLooping();
        }
    }

    private CharacterAnimsBase GetAnims()
    {
        var owner = Owner.Read().OrNone() ?? throw NodeError("Could not get Owner");
        return owner.Get<CharacterAnimsBase>() ?? throw NodeError("Could not get a Character Animator on target");
    }
}
