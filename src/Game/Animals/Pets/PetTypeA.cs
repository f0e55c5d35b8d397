/*
 * Moves the pet after its owner and plays run or idle to match; every change goes through
 * SetAnimation, which tells the animator first and then the listeners.
 */
namespace Bramblemane.Game;

/// <summary>A pet that runs after its owner on its own legs.</summary>
public class PetTypeA : BasePet
{
    public const int IdIdle = 0;
    public const int IdRun = 2;

    private static readonly int IdAnimation = Animator.Hash("animation");

    private Animator _animator = null!;

    public int Animation => _animator.GetInt(IdAnimation);

    public void SetAnimation(int id)
    {
        // Follow asks anew each time it runs, so without this test the event would be raised even
        // when the animation stays the same.
        if (id != Animation)
        {
            _animator.SetInt(IdAnimation, id);
            EventManager<Animations.ChangedEvent>.Invoke(new(SceneObject, AnimationType.OneShot, id));
        }
    }

    protected override void OnWake() =>
        _animator = SceneObject.GetInChildren<Animator>() ?? throw new InvalidOperationException($"{this} needs an {nameof(Animator)} below it.");

    protected override void Follow()
    {
        FollowOwner();
        SetAnimation(MoveDelta > 0 ? IdRun : IdIdle);
    }
}
