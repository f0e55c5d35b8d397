namespace Bramblemane.Game;

/// <summary>A friend's companion. It has the body of a tame one, and nothing of what steers that.</summary>
public sealed class CompanionNetworkHusk : NetworkHusk
{
    /// <summary>Metres a second at which a flyer takes off and lands.</summary>
    private const float ClimbSpeed = 1.5f;

    private static readonly int IdAnimation = Animator.Hash("animation");

    private Animator _model = null!;

    /// <summary>0 for all that go on foot.</summary>
    private float _flyingHeight;

    [Sibling]
    public CompanionData CompanionData { get; private set; } = null!;

    public override void OnChangedAnimationEvent(AnimationType type, int index)
    {
        if (type is AnimationType.OneShot or AnimationType.Looping)
        {
            _model.SetInt(IdAnimation, index);
        }
    }

    protected override void OnWake()
    {
        base.OnWake();
        foreach (var part in CompanionData.Data!.Breed.CompanionTemplate!.Pattern.Transform.Children)
        {
            Template.Copy(part.SceneObject, Transform);
        }

        _model = SceneObject.GetInChildren<Animator>() ?? throw new InvalidOperationException($"{CompanionData.Data.Breed} has no animated model.");
        _flyingHeight = _model.Transform.LocalPosition.Y;
    }

    protected override void OnStep()
    {
        base.OnStep();
        var (place, most) = (_model.Transform.LocalPosition, ClimbSpeed * Clock.Delta);
        var height = _model.GetInt(IdAnimation) == PetTypeA.IdIdle ? 0 : _flyingHeight;
        _model.Transform.LocalPosition = place with { Y = Math.Clamp(height, place.Y - most, place.Y + most) };
    }
}
