namespace Bramblemane.Game;

/// <summary>Lets a saddle's stirrups hang down while nobody's feet are in them.</summary>
public sealed class Stirrups : Component
{
    /// <summary>Here and on friends' screens, the figure of whoever rides hangs under it.</summary>
    [Authored]
    [Required]
    private Transform _seat = null!;

    /// <summary>The parts of the saddle's model to show under a rider.</summary>
    [Authored]
    [Required]
    private string[] _ridden = [];

    [Authored]
    [Required]
    private string[] _unridden = [];

    [Sibling]
    private SkinnedRenderer _saddle = null!;

    protected override void OnWake() => Show();

    protected override void OnStep() => Show();

    private void Show()
    {
        var parts = HasRider() ? _ridden : _unridden;
        if (_saddle.Parts != parts)
        {
            _saddle.Parts = parts;
        }
    }

    private bool HasRider()
    {
        for (var child = 0; child < _seat.Children.Count; child++)
        {
            // Wings may be there as well, but they have no bones of their own.
            if (_seat.Children[child].SceneObject.Get<SkeletonPose>() is not null)
            {
                return true;
            }
        }

        return false;
    }
}
