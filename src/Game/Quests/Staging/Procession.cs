namespace Bramblemane.Game;

/// <summary>Sends figures along a way, one after the other, from the moment that it is switched on. At the end each is gone.</summary>
public sealed class Procession : Component, IChecksContent
{
    /// <summary>So near to a corner a walker makes for the next one.</summary>
    private const float Passed = 2.2f;

    private readonly List<(StageWalker Walker, int Corner)> _walking = [];

    /// <summary>In this order; each has a StageWalker.</summary>
    [Authored]
    [Required]
    private Template[] _walkers = [];

    /// <summary>Corners as x and z from this object.</summary>
    [Authored]
    private Vector2[] _along = [];

    /// <summary>In place of corners, a way of the landscape.</summary>
    [Authored]
    private string _way = "";

    [Authored]
    private bool _isReversed;

    [Authored]
    private float _secondsBetween = 2;

    /// <summary>Above 0 they all come again, so many seconds after the last has set out.</summary>
    [Authored]
    private float _againAfter;

    private Vector3[] _corners = [];
    private int _sent;
    private float _secondsToNext;

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (_along.Length < 2 == (_way.Length == 0))
        {
            report("along", "needs either two corners or a way");
        }
    }

    protected override void OnStart()
    {
        var corners = _way.Length == 0
            ? _along.Select(corner => Transform.ToWorld(new Vector3(corner.X, 0, corner.Y)))
            : Terrain.Current!.Landscape!.Ways.Single(way => way.Name == _way).Along.Select(corner => new Vector3(corner.X, 0, corner.Y));
        _corners = [.. _isReversed ? corners.Reverse() : corners];
    }

    protected override void OnStep()
    {
        _secondsToNext -= Clock.Delta;
        if (_secondsToNext <= 0 && (_sent < _walkers.Length || _againAfter > 0))
        {
            SendNext();
        }

        for (var index = _walking.Count - 1; index >= 0; index--)
        {
            var (walker, corner) = _walking[index];
            walker.Steer(_corners[corner]);
            if ((_corners[corner] - walker.Transform.Position).Flattened().Length() > Passed)
            {
                continue;
            }

            _walking[index] = (walker, corner + 1);
            if (corner + 1 == _corners.Length)
            {
                _walking.RemoveAt(index);
                walker.SceneObject.Destroy();
            }
        }
    }

    private void SendNext()
    {
        var walker = _walkers[_sent % _walkers.Length].Instantiate(Transform).Require<StageWalker>();
        walker.Transform.Position = _corners[0];
        walker.Transform.Rotation = Turn.Yaw(Turn.YawOf(_corners[1] - _corners[0]));
        _walking.Add((walker, 1));
        _secondsToNext = ++_sent % _walkers.Length == 0 ? _againAfter : _secondsBetween;
    }
}
