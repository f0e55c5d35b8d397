/*
 * Checks small components that move, turn, scale, animate or recolour things. Most tests describe
 * objects in a short text, from which a Stage builds them under the name "shown", then step its
 * run and compare transforms or materials. The numbers rest on 60 steps making one second: a speed
 * of 90 is a quarter turn after 60 steps.
 */
namespace Bramblemane.Game.Tests;

public class MotionTests
{
    /// <summary>
    /// A wheel that stands one metre to the side and turns, for the cases in which something hangs
    /// on it or follows it.
    /// </summary>
    private const string Turning = "at: [1, 0, 0], RotatorScript: {speed: 90, forwardY: yes}";

    /// <summary>Where the point one metre before "it" is after so many steps tells of place, turn and size at once.</summary>
    [Theory]
    [InlineData("it: {RotatorScript: {speed: 90, forwardY: yes}}", 60, 1, 0, 0)]
    [InlineData("it: {turn: 90, RotatorScript: {speed: 45, reverseX: yes}}", 120, 0, 1, 0)]
    [InlineData("it: {scale: 2, ScaleAnimator: {frequency: 1, amplitude: .2}}", 15, 0, 0, 2.4f)]
    [InlineData("it: {scale: 2, ScaleAnimator: {frequency: 1, amplitude: .2}}", 45, 0, 0, 1.6f)]
    [InlineData("it: {scale: 5, ScalePulser: {endScale: 2, pulseTime: 1, playOnEnable: yes}}", 180, 0, 0, 2)]
    [InlineData("it: {scale: 5, ScalePulser: {endScale: 2, pulseTime: 1}}", 60, 0, 0, 5)]
    [InlineData("it: {at: [0, 3, 0], turn: 90, SpinBob: {angularVelocity: [0, 90, 0]}}", 60, 0, 3, -1)]
    [InlineData("it: {AnimateQuestMarker: {speed: 1.5708}}", 60, 0, 3, 1)]
    [InlineData("it: {AnimateQuestMarker: {speed: 1.5708}}", 120, 0, 2.8f, 1)]
    [InlineData("it: {RandomRotationOnStartScript: {rotateX: yes, rotateY: yes}}", 1, 0, 0, 1)]
    [InlineData("it: {RandomRotationOnStartScript: {degreeSteps: 1000000, degreeMax: 90, rotateY: yes}}", 1, 1, 0, 0)]
    [InlineData($"wheel: {{{Turning}, children: {{it: {{at: [0, 0, 2], FreezeRotation: }}}}}}", 60, 3, 0, 1)]
    [InlineData($"wheel: {{{Turning}}}, it: {{at: [0, 5, 0], FollowTransform: {{transformToFollow: wheel, followPosition: yes}}}}", 60, 1, 0, 1)]
    [InlineData(
        $"wheel: {{{Turning}}}, it: {{turn: 90, FollowTransform: {{transformToFollow: wheel, followRotation: yes, rememberRotationOffset: yes}}}}",
        60, 0, 0, -1)]
    [InlineData(
        $"wheel: {{{Turning}, children: {{rim: {{at: [0, 0, 2], PersistentId: {{id: 00000000-0000-0000-0000-000000000001}}}}}}}}, "
        + "it: {at: [1, 4, 3], FollowGUID: {guid: 00000000-0000-0000-0000-000000000001, followPosition: yes, rememberPositionOffset: yes}}",
        60, 3, 4, 2)]
    [InlineData("it: {at: [0, 5, 0], FollowGUID: {followPosition: yes}}", 5, 0, 5, 1)]
    public void Things_move_as_they_are_told(string children, int steps, float x, float y, float z)
    {
        // The braces are doubled for the interpolation, so the text that reaches the stage has one
        // pair around the children.
        using var stage = new Stage($"children: {{{children}}}");
        stage.Run.Step(steps);
        var moved = stage.Shown.Descend().Single(child => child.Name == "it");
        // For example, the rim starts at (1, 0, 2) and the follower at (1, 4, 3), which is an
        // offset of (0, 4, 1). A quarter turn brings the rim to (3, 0, 0) and the follower to (3,
        // 4, 1); one metre before it is (3, 4, 2). The offset is not turned along. For scales, a
        // quarter of a wave makes 2 into 2 × 1.2 = 2.4, and three quarters make it 1.6.
        Stage.AssertNear(new Vector3(x, y, z), moved.Transform.ToWorld(Vector3.UnitZ), 0.03f);
    }

    [Fact]
    public void Equal_things_bob_each_in_its_own_time_and_keep_a_turn_of_their_own()
    {
        using var stage = new Stage("at: [0, 2, 0], SpinBob: {doRotation: no, angularVelocity: [0, 9, 0], oscillationFrequency: [0, 6.2832, 0], oscillationAmplitude: [0, .5, 0]}");
        var (one, other) = (stage.Shown.Transform, Assets.Get<Template>("shown").Instantiate().Transform);
        stage.Run.Step();
        var turn = one.Rotation;
        // The same template twice at the same place: only a start of its own for each can make
        // them differ after one step.
        Assert.NotEqual(one.Position, other.Position);
        Assert.NotEqual(turn, other.Rotation);

        var heights = new List<float>();
        // A frequency of 6.2832 is one full wave a second, so 60 heights hold the highest and the
        // lowest point, 2 plus and minus 0.5. The turn must not change meanwhile, although an
        // angular velocity is given, because doRotation is off.
        while (heights.Count < 60)
        {
            stage.Run.Step();
            heights.Add(one.Position.Y);
        }

        Assert.Equal((1.5, 2.5, turn), (Math.Round(heights.Min(), 1), Math.Round(heights.Max(), 1), one.Rotation));
    }

    [Fact]
    public void A_sheet_shows_its_pieces_row_by_row_at_its_pace_on_that_object_alone()
    {
        using var stage = new Stage("SquareRenderer: {materials: [sheet]}, AnimateTexture: ", "sheet: {is: Material, colours: {part: 0000FFFF}}");
        var seen = new List<(float, float)>();
        for (var piece = 0; piece < 5; piece++)
        {
            // The first reading comes after a single step and the others six steps apart, so the
            // fifth shows the same piece as the first: the sheet has four.
            stage.Run.Step(piece == 0 ? 1 : 6);
            var part = stage.Shown.Get<Renderer>()!.SharedMaterial!.GetColour("part");
            seen.Add((part.R, part.G));
        }

        Assert.Equal([(0.5f, 0), (0, 0.5f), (0.5f, 0.5f), (0, 0), (0.5f, 0)], seen);
        // The stored material still has its blue of 1, so the animation has not written into what
        // other objects share.
        Assert.Equal(1, Assets.Get<Material>("sheet").GetColour("part").B);
    }

    [Fact]
    public void Switching_off_ends_pulse_and_sparks_and_a_trail_returns_however_early_it_was()
    {
        using var stage = new Stage(
            """
            children: {sparks: {ParticleSystem: {effect: sparks}}, it: {ScalePulser: {endScale: 2, pulseTime: 1, playOnEnable: yes},
            TrailRenderer: , DelayTrailRendererWhenEnabled: {numberOfFramesDelay: 3}, StopParticleSystemOnDisable: {particleSystem: sparks}}}
            """,
            "sparks: {is: ParticleEffect, loop: yes, burst: 4, life: .5}");
        var (it, sparks) = (stage["it"], stage["sparks"].Get<ParticleSystem>()!);
        stage.Run.Step(2);
        // Switched off after two steps, before the trail's delay of three is over. The trail is
        // still off at that moment, and this must not be taken for its normal state later.
        it.ActiveSelf = false;
        stage.Run.Step(5);
        // The sparks live for half a second, 30 steps, so the four are still there although no new
        // ones come.
        Assert.Equal((Vector3.One, false, 4), (it.Transform.LocalScale, sparks.IsPlaying, sparks.Count));

        it.ActiveSelf = true;
        stage.Run.Step(2);
        Assert.False(it.Get<TrailRenderer>()!.Enabled);
        stage.Run.Step(2);
        Assert.True(it.Get<TrailRenderer>()!.Enabled);
    }

    [Fact]
    public void Signs_turn_with_the_camera()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery behaviours" });
        run.StepUntil(() => Camera.Main is not null, 60);
        var camera = Camera.Main!.Transform;
        camera.Rotation = Turn.Yaw(70);
        // The signs follow the camera only as the game runs, so the new direction needs steps to
        // reach them.
        run.Step(2);
        Stage.AssertNear(camera.Forward, SceneLoader.FindAll<AnimateQuestMarker>().Single().Transform.Forward);
        Assert.All(SceneLoader.FindAll<SpriteBillboard>(), sign =>
            Stage.AssertNear(sign.SceneObject.Name == "back of a sign" ? -camera.Forward : camera.Forward, sign.Transform.Forward));
    }

    [Fact]
    public void Looks_reach_the_camera_and_every_model_that_is_switched_on()
    {
        using var stage = new Stage(
            """
            Camera: , CameraColorGradingPP: {material: faded}, ActivateDepthBuffer: , Set_Secondary_Material: {behindObjectsGhostMaterial: ghost},
            children: {coat: {SkinnedRenderer: }, hat: {MeshRenderer: }, spare: {active: no, MeshRenderer: }, shadow: {SquareRenderer: }}
            """,
            "faded: {is: Material}\nghost: {is: Material}");
        stage.Run.Step();
        var camera = stage.Shown.Get<Camera>()!;
        Assert.Equal(("faded", true), (camera.Grading?.Name, camera.RendersDepth));
        // The order is coat, hat, spare, shadow. The spare one is switched off and the shadow is a
        // SquareRenderer, so neither gets the second material.
        Assert.Equal(["ghost", "ghost", null, null], stage.Shown.GetAllInChildren<Renderer>(inactiveToo: true).Select(model => model.SecondMaterial?.Name));

        stage.Shown.Get<CameraColorGradingPP>()!.Enabled = false;
        // Read without a step in between: switching the component off has to take the grading away
        // at once.
        Assert.Null(camera.Grading);
    }
}
