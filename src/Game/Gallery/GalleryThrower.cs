/*
 * Once the clock reaches the due time, a step makes one thing, gives its loose body a push if it
 * has one, and queues it so that the oldest can be destroyed first.
 */
namespace Bramblemane.Game;

/// <summary>Throws one thing after another into the air, so that one can watch loose bodies fall, bump and roll.</summary>
public sealed class GalleryThrower : Component
{
    /// <summary>
    /// The fixed seed repeats the same series of turns and pushes in each run.
    /// </summary>
    private readonly Random _random = new(1);
    private readonly Queue<SceneObject> _thrown = new();
    private double _next;

    [Required]
    public Template? Thing;

    public float Seconds = 0.5f;

    public int Most = 40;

    public float Speed = 6;

    protected override void OnStep()
    {
        if (Thing is null || Clock.Time < _next)
        {
            return;
        }

        _next = Clock.Time + Seconds;
        var thrown = Thing.Instantiate(Transform.Position, Turn.Yaw(_random.NextSingle() * 360), Transform);
        if (thrown.Get<LooseBody>() is { } body)
        {
            body.Velocity = new Vector3(_random.NextSingle() - 0.5f, 1, _random.NextSingle() - 0.5f) * Speed;
        }

        _thrown.Enqueue(thrown);
        // With Most at 40, the 41st throw destroys the first.
        if (_thrown.Count > Most)
        {
            _thrown.Dequeue().Destroy();
        }
    }
}
