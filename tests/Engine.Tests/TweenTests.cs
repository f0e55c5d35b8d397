/*
 * Tests tweens and sequences by counting steps, of which 60 make a second, so that each expected
 * value can be worked out from a duration. Objects are made in an empty scene, given tweens, and
 * checked part of the way and at the end. Covered are delay, playing backwards, pause, stopping,
 * completing, repeating, shaking and turns that add up. Step counts within a test build on each
 * other, so changing one shifts the checks after it.
 */
namespace Bramblemane.Engine.Tests;

public class TweenTests
{
    private static readonly Vector3 Far = new(10, 0, 0);

    [Fact]
    public void A_tween_arrives_on_time_and_ends_with_its_object()
    {
        using var run = GameRun.OfEmptyScene();
        var transform = SceneObject.Create("leaf").Transform;
        var completed = 0;
        var tween = transform.TweenPosition(Far, 0.5f).Eased(Ease.Linear).After(0.5f).OnComplete(() => completed++);

        // The delay lasts 30 steps, so after 29 nothing has moved. After 45 steps the tween is
        // 0.25 of its 0.5 seconds in, at x = 5, and step 60 is the one that completes it.
        run.Step(29);
        Assert.Equal(Vector3.Zero, transform.Position);
        run.Step(16);
        Assert.Equal(5, transform.Position.X, 0.001f);
        run.Step(14);
        Assert.Equal(0, completed);
        run.Step();
        Assert.Equal((Far, 1, false), (transform.Position, completed, tween.IsPlaying));

        tween.PlayBackwards();
        run.Step(15);
        Assert.Equal(5, transform.Position.X, 0.001f);
        // Destroyed half way back, the object takes its tween along: 40 further steps would have
        // been enough to finish it, yet the count stays at 1.
        transform.SceneObject.Destroy();
        run.Step(40);
        Assert.Equal(1, completed);
    }

    [Fact]
    public void Pausing_the_game_stops_only_scaled_tweens()
    {
        using var run = GameRun.OfEmptyScene();
        var (scaled, unscaled) = (SceneObject.Create("a").Transform, SceneObject.Create("b").Transform);
        scaled.TweenPosition(Far, 0.1f);
        unscaled.TweenPosition(Far, 0.1f).Unscaled();
        Clock.Scale = 0;
        // Ten steps are more than the six that 0.1 seconds need, so the unscaled tween arrives
        // while the scaled one has not begun to move.
        run.Step(10);
        Assert.Equal((Vector3.Zero, Far), (scaled.Position, unscaled.Position));
    }

    [Fact]
    public void Stopping_is_silent_and_completing_calls_back_at_once()
    {
        using var run = GameRun.OfEmptyScene();
        var transform = SceneObject.Create("leaf").Transform;
        var calls = new List<string>();
        transform.TweenPosition(Far, 1).OnComplete(() => calls.Add("stopped"));
        run.Step(10);
        Tweens.StopAll(transform.SceneObject);
        // Stopping leaves the object where it was after ten steps, neither at the start nor at the
        // end, and without calling back.
        var stoppedAt = transform.Position;
        run.Step(60);
        Assert.Equal(stoppedAt, transform.Position);
        Assert.Empty(calls);

        transform.TweenPosition(Far, 1).OnComplete(() =>
        {
            calls.Add("completed");
            // The callback starts a new tween while CompleteAll is at work. That one must not be
            // completed too, or the position would be zero at once instead of Far.
            transform.TweenPosition(Vector3.Zero, 1);
        });
        transform.TweenScale(2, 1).Repeated();
        Tweens.CompleteAll(transform.SceneObject);
        Assert.Equal(["completed"], calls);
        Assert.Equal(Far, transform.Position);
        run.Step(60);
        Assert.Equal((Vector3.Zero, Vector3.One), (transform.Position, transform.LocalScale));
    }

    [Theory]
    [InlineData(LoopKind.Restart, 10, 10, "ab,ab")]
    [InlineData(LoopKind.Yoyo, 6, 0, "ab,ba")]
    public void A_sequence_repeats_as_a_whole(LoopKind kind, float expectedInSecondRound, float expectedEnd, string expectedCalls)
    {
        using var run = GameRun.OfEmptyScene();
        var leaf = SceneObject.Create("leaf");
        var calls = "";
        var sequence = new TweenSequence(leaf)
            .Hold(0.1f)
            .Call(() => calls += "a")
            .Append(leaf.Transform.TweenPosition(Far, 0.5f).Eased(Ease.Linear))
            .Join(leaf.Transform.TweenScale(3, 0.2f))
            .Call(0.5f, () => calls += "b")
            .Hold(0.4f)
            .Repeated(2, kind);

        Assert.Equal(1, sequence.Duration, 0.0001f);
        run.Step(59);
        Assert.Equal((Far, new Vector3(3)), (leaf.Transform.Position, leaf.Transform.LocalScale));
        calls += ",";
        // Step 96 is 0.6 seconds into the second round. A restart has just arrived at 10; a yoyo
        // stands at 1 - 0.6 = 0.4 seconds, which is (0.4 - 0.1) / 0.5 = 0.6 of the way, at x = 6.
        // Its calls also come in reverse, as the part after the comma shows.
        run.Step(37);
        Assert.Equal(expectedInSecondRound, leaf.Transform.Position.X, 0.01f);
        run.StepUntil(() => !sequence.IsPlaying, 2);
        Assert.Equal(120, Clock.Step);
        Assert.Equal(expectedCalls, calls);
        Assert.Equal(expectedEnd, leaf.Transform.Position.X, 0.001f);
    }

    [Fact]
    public void Shakes_punches_and_jumps_come_home()
    {
        using var run = GameRun.OfEmptyScene();
        var objects = Enumerable.Range(0, 4).Select(number => SceneObject.Create($"{number}").Transform).ToArray();
        var home = new Vector3(1, 2, 3);
        Array.ForEach(objects, each => each.LocalPosition = home);
        objects[0].ShakePosition(0.5f, new Vector3(10), vibrato: 20);
        objects[1].PunchPosition(new Vector3(0, 3, 0), 0.5f);
        objects[2].TweenJump(home + Far, 2, 1, 0.5f).Eased(Ease.Linear);
        objects[3].ShakeTurn(0.5f, new Vector3(30));
        var highest = new float[4];
        for (var step = 0; step < 30; step++)
        {
            run.Step();
            for (var index = 0; index < 4; index++)
            {
                // Takes the largest distance from home in either direction, since a shake also
                // goes below it.
                highest[index] = MathF.Max(highest[index], MathF.Abs(objects[index].Position.Y - home.Y));
            }
        }

        Assert.InRange(highest[0], 2, 10);
        Assert.InRange(highest[1], 2, 3);
        Assert.InRange(highest[2], 1.9f, 2.001f);
        // Compared without tolerance: what shakes or jumps has to end exactly on its place, not
        // merely near it.
        Assert.Equal([home, home, home + Far, home], objects.Select(each => each.Position));
        Assert.Equal(Quaternion.Identity, objects[3].Rotation);
    }

    [Fact]
    public void Endless_turns_about_two_axes_add_up_and_do_not_drift()
    {
        using var run = GameRun.OfEmptyScene();
        var transform = SceneObject.Create("charm").Transform;
        var start = transform.LocalRotation = Turn.FromDegrees(new Vector3(-10, -20, 0));
        transform.TweenTurnBy(new Vector3(20, 0, 0), 1).Eased(Ease.InOutSine).Repeated(Tween.Endless, LoopKind.Yoyo);
        transform.TweenTurnBy(new Vector3(0, 40, 0), 0.5f).Eased(Ease.InOutSine).Repeated(Tween.Endless, LoopKind.Yoyo);

        // After half a second the slow turn is half way, -10 + 10 = 0, and the fast one at its far
        // end, -20 + 40 = 20. Both write the same rotation, so each may add only its own share.
        run.Step(30);
        AssertTurned(Turn.FromDegrees(new Vector3(0, 20, 0)), transform.LocalRotation);
        run.Step(30);
        AssertTurned(Turn.FromDegrees(new Vector3(10, -20, 0)), transform.LocalRotation);
        // With the second already gone this makes 602 seconds, a whole number of there-and-back
        // rounds for both turns, so the start must come back.
        run.Step(60 * 601);
        AssertTurned(start, transform.LocalRotation);
    }

    /// <summary>
    /// A quaternion and its negative are the same turn, hence the absolute value. The tolerance of
    /// 0.0002 lets about 2.3 degrees pass.
    /// </summary>
    private static void AssertTurned(Quaternion expected, Quaternion actual) =>
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(expected, actual)), 0.0002f);
}
