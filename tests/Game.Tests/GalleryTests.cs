/*
 * Plays the gallery scenes in a simulated run and checks what a viewer should see in them. Open
 * starts a scene and lets it settle, the test then steps the run or waits for a condition, and
 * Find fetches objects by their path in the scene. Picture is called at telling moments between
 * the steps. Waits carry a time limit where it matters how soon something happens, so renaming an
 * object or slowing a scene can fail a test here.
 */
namespace Bramblemane.Game.Tests;

public class GalleryTests
{
    [Fact]
    public void Every_scene_of_the_gallery_plays()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery props" });
        // The list is fixed before the first load, so loading scenes inside the loop cannot
        // disturb it.
        foreach (var scene in Assets.AllOf<SceneLayout>().Where(scene => scene.Name.StartsWith("gallery", StringComparison.OrdinalIgnoreCase)).ToArray())
        {
            SceneLoader.Load(scene.Name);
            run.Step(40);
            Assert.True(SceneLoader.Find(scene.Name)?.IsLoaded, scene.Name);
        }
    }

    [Fact]
    public void Horses_stroll_over_the_meadow_and_open_the_flower_in_the_ring()
    {
        using var run = Open("gallery ways");
        var horses = SceneLoader.FindAll<NavigationAgent>().ToArray();
        var starts = horses.Select(horse => horse.Transform.Position).ToArray();
        var flower = SceneLoader.FindAll<GalleryRing>().Single().Shown!;
        Assert.False(flower.IsActive);
        // A ray from 5 above each horse straight down must meet walkable ground within 0.01 of the
        // horse's own position, so no horse starts floating or sunk.
        Assert.All(starts, start => Assert.True(
            Physics.Cast(new Ray(start + (Vector3.UnitY * 5), -Vector3.UnitY), out var ground, 10, Layers.Mask("Walkable"))
            && Vector3.Distance(ground.Point, start) < 0.01f));

        run.StepUntil(() => flower.IsActive, mostSeconds: 120, "a horse in the ring");
        // The flower must also close again, which shows that leaving the ring is noticed and not
        // only entering it.
        run.StepUntil(() => !flower.IsActive, mostSeconds: 120, "an empty ring");
        Assert.All(horses.Zip(starts), pair =>
        {
            Assert.True(pair.First.IsOnMesh);
            Assert.True(Vector3.Distance(pair.First.Transform.Position, pair.Second) > 0.5f, $"{pair.First} has not moved");
        });
    }

    [Fact]
    public void Horses_get_through_a_jam_without_walking_through_each_other_or_the_cart()
    {
        using var run = Open("gallery jam");
        var horses = SceneLoader.FindAll<NavigationAgent>().Select(agent => agent.Transform).ToArray();
        // Keeps the side each horse starts on, as 1 or -1, until it is through. A horse starting
        // at exactly x = 0 would get 0 and never count as through.
        var waiting = horses.ToDictionary(horse => horse, horse => MathF.Sign(horse.Position.X));
        run.Step(240).Picture("gallery-jam").StepUntil(
            () =>
            {
                foreach (var horse in horses)
                {
                    Assert.All(horses.Except([horse]), other => Assert.True(Vector3.Distance(horse.Position, other.Position) > 1.3f));
                    Assert.True(Vector3.Distance(horse.Position, Find("cart").Position) > 0.9f);
                    // With side 1 a horse is through once x is below -5, with side -1 once x is
                    // above 5. One already removed gives 0 as its side, so it neither throws nor
                    // counts twice.
                    if (horse.Position.X * waiting.GetValueOrDefault(horse) < -5)
                    {
                        waiting.Remove(horse);
                    }
                }

                return waiting.Count == 0;
            },
            mostSeconds: 90);
    }

    [Fact]
    public void The_ray_ends_at_the_barrel_and_the_swelling_ring_finds_the_horse()
    {
        using var run = Open("gallery rays and triggers");
        var (beam, heart) = (Find("lamp/beam").SceneObject.Get<LineRenderer>()!, Find("heart").SceneObject);
        Assert.Equal((9, false), (MathF.Round(beam.Points[1].Z), heart.IsActive));

        run.StepUntil(() => Turn.YawOf(beam.Transform.Forward) >= 45).Picture("gallery-rays");
        // The root of 18 is the diagonal of a square with sides of 3, about 4.24; less 0.35 the
        // beam is about 3.89 long, where its end lay near 9 before the turn.
        Assert.Equal(MathF.Sqrt(18) - 0.35f, Vector3.Distance(beam.Points[0], beam.Points[1]), 0.02f);
        Assert.NotEqual(Rgba.White, beam.EndColour);
        run.StepUntil(() => heart.IsActive, mostSeconds: 2).Picture("gallery-triggers").StepUntil(() => !heart.IsActive, mostSeconds: 3);
    }

    [Fact]
    public void Every_apple_comes_down_on_the_crate()
    {
        using var run = Open("gallery throws");
        var heart = Find("heart").SceneObject;
        for (var thrown = 0; thrown < 3; thrown++)
        {
            // Waiting for the heart to vanish is needed, or one hit would be counted for all three
            // throws.
            run.StepUntil(() => heart.IsActive, mostSeconds: 3).Picture("gallery-throws").StepUntil(() => !heart.IsActive, mostSeconds: 2);
        }
    }

    [Fact]
    public void Stones_fall_and_stay_above_the_ground()
    {
        using var run = Open("gallery loose things").Step(600);
        var heights = SceneLoader.FindAll<LooseBody>()
            .Select(stone => stone.Get<Collider>()!.WorldBounds.Center)
            .Select(middle => middle.Y - Terrain.Current!.HeightAt(middle.X, middle.Z))
            .ToArray();

        // Only the first stone has an upper limit, which shows that it has come down; the others
        // just must not sink in.
        Assert.InRange(heights[0], 0.2f, 1);
        Assert.All(heights, height => Assert.True(height > 0.2f));
    }

    [Fact]
    public void Barrels_rise_each_at_its_own_pace_and_all_come_home()
    {
        using var run = Open("gallery tweens").Step(35).Picture("gallery-tweens");
        var barrels = SceneLoader.FindAll<GalleryHopper>().Select(barrel => barrel.Transform).ToArray();
        // Heights are rounded to two decimals, and no two barrels may share one in mid-flight.
        Assert.Equal(barrels.Length, barrels.DistinctBy(barrel => MathF.Round(barrel.Position.Y, 2)).Count());

        run.Step(225);
        // The comparison is exact, so each tween has to end on its very end value and not just
        // near it.
        Assert.All(barrels, barrel => Assert.Equal((0, Vector3.One), (barrel.Position.Y, barrel.LocalScale)));
    }

    [Fact]
    public void The_view_takes_company_in_passes_to_another_camera_and_is_taken_over_where_it_stands()
    {
        using var run = Open("gallery cameras");
        var cameras = SceneLoader.FindAll<CameraManager>().Single();
        var first = cameras.RenderingCamera!;
        run.Step(6 * 60).Picture("gallery-cameras-both");
        Assert.Equal(2, cameras.ActiveCameraController!.Targets.Count);
        Assert.All(cameras.ActiveCameraController.Targets, target => Assert.True(first.IsInsideFrustum(target.Position)));

        // The start of the blend is awaited before its end; otherwise the second wait would be met
        // at once, before any blend had begun.
        run.StepUntil(cameras.IsBlending).StepUntil(() => !cameras.IsBlending()).Picture("gallery-cameras-by-hand");
        Assert.Equal(0, Vector3.Distance(Find("by hand").Position, first.Transform.Position), 0.2f);
        Assert.Single(Find("group").SceneObject.Get<TargetGroup>()!.Members);

        run.StepUntil(() => cameras.RenderingCamera != first);
        // The new camera must take over at the exact place of the first, which is switched off, so
        // the change cannot be seen as a jump.
        Assert.Equal((false, first.Transform.Position), (first.IsActiveAndEnabled, Camera.Main!.Transform.Position));
    }

    [Fact]
    public void The_play_cuts_to_the_face_neighs_and_ends_in_hearts_again_and_again()
    {
        using var run = Open("gallery play");
        var brain = SceneLoader.FindAll<CameraBrain>().Single();
        var hearts = Find("horse/hearts").SceneObject.Get<ParticleSystem>()!;
        for (var round = 0; round < 2; round++)
        {
            run.StepUntil(() => brain.Live!.SceneObject.Name == "face");
            // No blend may be running when the face comes live, as this change is a cut. In the
            // second round this also demands that the hearts of the first have gone.
            Assert.Equal((false, 0), (brain.IsBlending, hearts.Count));
            run.StepUntil(() => Sounds.PlayingCount > 0, mostSeconds: 0.5f).StepUntil(() => hearts.Count > 0, mostSeconds: 6);
        }
    }

    [Fact]
    public void Every_effect_shows_particles_and_every_emitter_sounds()
    {
        using var run = Open("gallery particles");
        var waiting = SceneLoader.FindAll<ParticleSystem>().ToList();
        // Without this, a scene with no effects would satisfy the wait below at once and prove
        // nothing.
        Assert.NotEmpty(waiting);
        run.StepUntil(() =>
        {
            // An effect is struck off once it has shown a particle, so effects that come and go
            // need not all be visible at the same moment.
            waiting.RemoveAll(effect => effect.Count > 0);
            return waiting.Count == 0;
        });

        SceneLoader.Load("gallery sound");
        run.Step(600);
        Assert.Equal(3, Sounds.PlayingCount);
    }

    [Fact]
    public void A_rider_rises_and_falls_with_the_saddle_of_a_galloping_horse()
    {
        using var run = Open("gallery riders");
        var (still, carried) = (Find("first/Saddle/rider"), Find("second/Saddle/rider"));
        // The sequences are lazy, so each element takes one step and is read before the next step:
        // 60 heights over 60 steps, not 60 readings of the last.
        var heights = Enumerable.Range(0, 60).Select(_ => run.Step()).Select(_ => (Still: still.Position.Y, Carried: carried.Position.Y)).ToArray();

        Assert.InRange(heights.Max(at => at.Still) - heights.Min(at => at.Still), 0, 0.03f);
        Assert.InRange(heights.Max(at => at.Carried) - heights.Min(at => at.Carried), 0.05f, 0.5f);
    }

    [Fact]
    public void The_free_camera_names_the_point_under_the_mouse()
    {
        using var run = Open("gallery tweens");
        var seen = Camera.Main!.WorldToScreen(new Vector3(2, 0, -1));

        run.MoveTo(new Vector2(seen.X, seen.Y));

        // A coordinate just below zero is printed as -0.0, so the pattern allows a minus sign
        // before the middle number.
        Assert.Matches(@"^2\.0, -?0\.0, -1\.0 +land$", SceneLoader.FindAll<Label>().Single().Text);
    }

    /// <summary>
    /// The scene may not be there at once, so the run steps until it is found, and two steps more
    /// before the test looks at it.
    /// </summary>
    private static GameRun Open(string scene) =>
        GameRun.OfGame(new RunOptions { SceneName = scene }).StepUntil(() => SceneLoader.Find(scene) is not null).Step(2);

    /// <summary>
    /// The path must exist: a missing object ends the test with a NullReferenceException.
    /// </summary>
    private static Transform Find(string path) => Utilities.FindSceneObjectByPath(path)!.Transform;
}
