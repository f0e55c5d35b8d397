namespace Bramblemane.Game;

/// <summary>How the soft shadow looks that lies under somebody, whatever the sun does.</summary>
public sealed class ShadowController : Component
{
    /// <summary>The quad lies this much above the ground at least, or the two would flicker.</summary>
    private const float LeastHeight = 0.1f;

    [Authored]
    public float ShadowStrength { get; private set; } = 1;

    /// <summary>How fast it fades while its origin rises.</summary>
    [Authored]
    public float Fadeness { get; private set; } = 1;

    [Authored]
    public float BlurScale { get; private set; } = 1;

    /// <summary>Forward, up from the ground, and to the right.</summary>
    [Authored]
    public Vector3 PositionOffset { get; private set; }

    /// <summary>Whom it lies under, usually the hips; its own object when there is none.</summary>
    [Authored]
    public Transform? ShadowOrigin { get; private set; }

    [Authored]
    public string[] RaycastLayer { get; private set; } = ["Walkable"];

    public Transform Origin => ShadowOrigin ?? Transform;

    public float Height => PositionOffset.Y + LeastHeight;

    public bool FindGround(Vector3 from, out RayHit ground)
    {
        const float Reach = 3;
        return Physics.Cast(new Ray(from, -Vector3.UnitY), out ground, Reach, Layers.Mask(RaycastLayer));
    }

    /// <summary>A copy of the quad's material that looks as set here.</summary>
    public Material? Dress(Renderer quad)
    {
        var material = quad.OwnMaterial();
        material?.SetNumber("_Strength", ShadowStrength);
        material?.SetNumber("_BlurScale", BlurScale);
        return material;
    }

    public void Fade(Material? material, float rise)
    {
        var distance = rise - Height;
        material?.SetNumber("_Fade", 1 / ((distance * distance * Fadeness) + 1));
    }
}
