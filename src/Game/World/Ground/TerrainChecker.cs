namespace Bramblemane.Game;

/// <summary>Knows what lies under its object, and lets a step on it be heard; for those whose feet need not be told apart.</summary>
public sealed class TerrainChecker : Component
{
    private const float RaycastLength = 10;
    private const int MostHits = 8;

    /// <summary>It may have sunk a little into what it stands on.</summary>
    private const float Above = 0.25f;

    private readonly RayHit[] _hits = new RayHit[MostHits];
    private (int Mask, CURRENT_TERRAIN Kind)[] _layers = [];

    /// <summary>The numbers are those by which the footstep chooses its recording.</summary>
    public enum CURRENT_TERRAIN
    {
        GRASS,
        STONE,
        WOOD,
        WATER,
    }

    /// <summary>It stays as it was over ground of any other kind.</summary>
    public CURRENT_TERRAIN CurrentTerrain { get; private set; }

    public void SelectAndPlayFootstep() => PlayFootstep((int)CurrentTerrain);

    public void PlayFootstep(int terrain)
    {
        if (Sounds.Create("event:/Character/CHR_Footstep") is { } footstep)
        {
            footstep.SetParameter("Terrain", terrain);
            footstep.Position = Transform.Position;
            footstep.Start();
            footstep.Release();
        }
    }

    protected override void OnWake() => _layers =
    [
        (Layers.Mask(GroundTag.Grass), CURRENT_TERRAIN.GRASS),
        (Layers.Mask(GroundTag.Stone), CURRENT_TERRAIN.STONE),
        (Layers.Mask(GroundTag.Wood), CURRENT_TERRAIN.WOOD),
        (Layers.Mask("Water"), CURRENT_TERRAIN.WATER),
    ];

    protected override void OnFixedStep()
    {
        var count = Physics.CastAll(new Ray(Transform.Position + new Vector3(0, Above, 0), -Vector3.UnitY), _hits, RaycastLength + Above);
        foreach (var hit in _hits.AsSpan(0, count))
        {
            if ((ByLayer(hit.SceneObject) ?? BySurface(hit)) is { } nearest)
            {
                CurrentTerrain = nearest;
                return;
            }
        }
    }

    /// <summary>What can be walked on has a layer of its own, and the water of a land has no collider.</summary>
    private static CURRENT_TERRAIN? BySurface(RayHit hit) => hit.SceneObject.Get<Terrain>()?.WaterAt(hit.Point.X, hit.Point.Z) is not null
        ? CURRENT_TERRAIN.WATER
        : GroundTag.At(hit) switch
        {
            GroundTag.Grass => CURRENT_TERRAIN.GRASS,
            GroundTag.Stone => CURRENT_TERRAIN.STONE,
            GroundTag.Wood => CURRENT_TERRAIN.WOOD,
            _ => null,
        };

    private CURRENT_TERRAIN? ByLayer(SceneObject ground)
    {
        foreach (var (mask, kind) in _layers)
        {
            if (Layers.Contains(mask, ground.Layer))
            {
                return kind;
            }
        }

        return null;
    }
}
