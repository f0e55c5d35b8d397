namespace Bramblemane.Game;

/// <summary>Lets a flower grow where its object stands, and wither when that has moved on.</summary>
public sealed class FlowerTrailGenerator : Component
{
    [Authored]
    [Required]
    private Template _pfxTrailTemplate = null!;

    [Authored]
    private float _witherDistance = 1;

    /// <summary>The fewest seconds between two flowers.</summary>
    [Authored]
    private float _flowerGrowthFrequency = 1;

    private double _lastGrownFlowerTime;

    /// <summary>None grows while another is near, so only one at a time is not withering.</summary>
    private FlowerTrailAnimationHandler? _flower;

    protected override void OnStep()
    {
        if (_flower.IsAlive() && Vector3.Distance(_flower.Transform.Position, Transform.Position) <= _witherDistance)
        {
            return;
        }

        LeaveFlower();
        if (Clock.Time > _lastGrownFlowerTime + _flowerGrowthFrequency)
        {
            _lastGrownFlowerTime = Clock.Time;
            _flower = _pfxTrailTemplate.Instantiate(Transform.Position, Quaternion.Identity).Get<FlowerTrailAnimationHandler>();
        }
    }

    protected override void OnDisable() => LeaveFlower();

    private void LeaveFlower()
    {
        _flower.OrNone()?.Wither();
        _flower = null;
    }
}
