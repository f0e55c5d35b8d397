namespace Bramblemane.Game;

/// <summary>Lets graphs say what a small animal with a part in the story does.</summary>
public sealed class CritterNPCCharacterAnims : Component
{
    private Animator _animator = null!;

    public void PlayAnimation(int animation) => _animator.SetAnimation(animation);

    public int GetAnimationIndexPlaying() => _animator.GetAnimation();

    protected override void OnWake() => _animator = SceneObject.RequireInChildren<Animator>();

    protected override void OnStart() => _animator.SkipsUnseen = true;
}
