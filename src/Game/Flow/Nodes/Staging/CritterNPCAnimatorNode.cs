namespace Bramblemane.Game;

/// <summary>Says what a small animal of the story does.</summary>
public sealed class CritterNPCAnimatorNode : FlowRunnerNode
{
    public Input<SceneObject> Owner;

    /// <summary>0 lets it stand idle.</summary>
    public int AnimationIndex;

    [Output]
    public bool IsIdle => GetAnims().GetAnimationIndexPlaying() == 0;

    [RunnerInput]
    public void Play() => GetAnims().PlayAnimation(AnimationIndex);

    private CritterNPCCharacterAnims GetAnims() =>
        GetComponent<CritterNPCCharacterAnims>(Owner, "Could not get Owner", "Could not get a CritterNPCCharacterAnims on target");
}
