namespace Bramblemane.Game;

/// <summary>A pet without legs: its first child hops while it moves.</summary>
public sealed class PetRock : BasePet
{
    [Authored]
    private float _bounceHeight = 0.25f;

    /// <summary>In radians a second; a hop takes half a turn.</summary>
    [Authored]
    private float _bounceSpeed = 2;

    private float _progress;

    protected override void Follow()
    {
        FollowOwner();
        _progress = MoveDelta > 0 ? _progress + (Clock.Delta * _bounceSpeed) : 0;
        Transform.Children[0].LocalPosition = new Vector3(0, _bounceHeight * MathF.Abs(MathF.Sin(_progress)), 0);
    }
}
