namespace Bramblemane.Game;

/// <summary>Marks the treat that an animal is eating, and shrinks with what is left of it.</summary>
public sealed class BaitIndicator : Component
{
    private TreatThrower? _treatThrower;

    [Authored]
    private float _scaleAtBaitEaten = 0.3f;

    protected override void OnEnable() => _treatThrower = SceneObject.RequireInParents<AnimalBaitController>().TreatThrower;

    protected override void OnLateStep()
    {
        if (_treatThrower.OrNone() is not { } treat)
        {
            Transform.LocalScale = Vector3.Zero;
            return;
        }

        Transform.Position = treat.Transform.Position;
        Transform.LocalScale = new Vector3(float.Lerp(_scaleAtBaitEaten, 1, Math.Clamp(treat.BaitEatingProgress, 0, 1)));
    }
}
