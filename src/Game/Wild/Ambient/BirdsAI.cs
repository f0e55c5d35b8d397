/*
 * Each bird flies a straight line at constant speed from a random way point of one group to one of
 * the other. Arrival is not measured but timed: _times holds the seconds left for the bird at the
 * same index in _birds. OnStart makes the birds, OnStep moves them, and both use ResetBird to
 * begin a flight.
 */
namespace Bramblemane.Game;

/// <summary>
/// Flies birds to and fro between two groups of way points, which are the children of its second and third child.
/// The first child holds the birds.
/// </summary>
public sealed class BirdsAI : Component, IChecksContent
{
    private Transform[] _birds = [];
    private float[] _times = [];

    [Authored]
    [Required]
    private Template _templateBird = null!;

    [Authored]
    private int _numBirds = 12;

    /// <summary>In metres a second.</summary>
    [Authored]
    private float _speed = 2;

    public void ResetBird(int index)
    {
        var (from, to) = Chance.Source.NextSingle() < 0.5f ? (WayPointOf(1), WayPointOf(2)) : (WayPointOf(2), WayPointOf(1));
        _birds[index].SetPose(from, Turn.Look(to - from));
        // 30 metres at a speed of 2 give 15 seconds. A speed of zero would give a flight without
        // end.
        _times[index] = Vector3.Distance(from, to) / _speed;
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        // Further children are allowed and ignored.
        if (Transform.Children is not [_, { Children.Count: > 0 }, { Children.Count: > 0 }, ..])
        {
            report("children", "must be one for the birds and two with way points below them");
        }
    }

    protected override void OnStart()
    {
        (_birds, _times) = (new Transform[_numBirds], new float[_numBirds]);
        for (var index = 0; index < _numBirds; index++)
        {
            var bird = _templateBird.Instantiate(Transform.Children[0]);
            bird.Name = $"Bird {index}";
            // Stored first, because ResetBird finds the bird through the array.
            _birds[index] = bird.Transform;
            ResetBird(index);
        }
    }

    protected override void OnStep()
    {
        for (var index = 0; index < _birds.Length; index++)
        {
            // ResetBird has turned the bird to its goal, so forward is the whole course.
            _birds[index].Position += _birds[index].Forward * _speed * Clock.Delta;
            if ((_times[index] -= Clock.Delta) < 0)
            {
                ResetBird(index);
            }
        }
    }

    /// <summary>
    /// The group is a child index, 1 or 2; child 0 holds the birds.
    /// </summary>
    private Vector3 WayPointOf(int group) => Transform.Children[group].Children.GetRandomElement()!.Position;
}
