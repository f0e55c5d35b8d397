/*
 * Puts a bare walker on several kinds of ground and checks what one footstep gives: the puff, the
 * sounds, the kind of terrain and the soil below. The walker is moved by hand, the run is stepped
 * so that its checkers see the new place, and only then is the step made. The places are visited
 * in a fixed order, because what was trodden on before can carry over to the next.
 */
namespace Bramblemane.Game.Tests;

public class GroundTests
{
    [Fact]
    public void Feet_know_what_they_tread_on()
    {
        using var run = PlaceTests.Visit("Wetfoot Meadow");
        var land = Terrain.Current!;
        var walker = Stage.Add("TerrainChecker: , CheckTerrainTexture: , children: {person: {uses: Bare person}}");
        var feet = walker.GetInChildren<FootstepAnimationEventListener>()!;
        Stage.Add("at: [60, 20, -20], layer: Stone, BoxCollider: {size: [2, .2, 2]}");
        (string Place, Vector3 At, string Puff, TerrainChecker.CURRENT_TERRAIN Kind, Soil Soil)[] steps =
        [
            ("the bridge, not the brook below it", new(0, 0.6f, 2), "StepWoodEffect", TerrainChecker.CURRENT_TERRAIN.WOOD, Soil.Sand),
            ("a lane, which changes nothing", OnGround(-92, -16), "StepDustEffect", TerrainChecker.CURRENT_TERRAIN.WOOD, Soil.Dirt),
            ("the ford", OnGround(-40, -6), "SplashEffect", TerrainChecker.CURRENT_TERRAIN.WATER, Soil.Sand),
            ("the meadow", OnGround(60, -20), "StepGrassEffect", TerrainChecker.CURRENT_TERRAIN.GRASS, Soil.Grass),
            ("high over a slab", new(60, 25, -20), "StepDustEffect", TerrainChecker.CURRENT_TERRAIN.STONE, Soil.Grass),
        ];
        foreach (var (place, at, puff, kind, soil) in steps)
        {
            walker.Transform.Position = at;
            run.Step(2);
            // Counted just before the step, so that sounds still playing from earlier steps are
            // left out.
            var sounds = Sounds.PlayingCount;
            feet.FootDown(footIndex: 9);
            walker.Get<TerrainChecker>()!.SelectAndPlayFootstep();

            var shares = walker.Get<CheckTerrainTexture>()!.TextureValues;
            var raised = SceneLoader.FindAll<ParticleSystemWrapper>().Single(effect => effect.IsPlaying && Vector3.Distance(effect.Transform.Position, at) < 1);
            Assert.Equal(
                (place, puff, kind, soil, 2),
                (place, raised.SceneObject.Name, walker.Get<TerrainChecker>()!.CurrentTerrain, (Soil)Array.IndexOf(shares, shares.Max()), Sounds.PlayingCount - sounds));
            Assert.Equal(1, shares.Sum(), 0.001f);
        }

        // Far outside the land the position in the texture has to stop at its edge, 0.
        walker.Transform.Position = new Vector3(-9000, 0, -9000);
        run.Step();
        Assert.Equal((0, 0), (walker.Get<CheckTerrainTexture>()!.PosX, walker.Get<CheckTerrainTexture>()!.PosZ));

        Vector3 OnGround(float x, float z) => new(x, land.HeightAt(x, z), z);
    }
}
