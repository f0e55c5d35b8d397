/*
 * Turns a TextureMerger2Data into a MergedMaterial in one of two ways. Generate checks the
 * description, then either gives a lone layer's pattern and colour ramp to a copy of the "mapped"
 * material, or has Merge paint the layers pixel by pixel into a new picture for a copy of the base
 * material. Both ways get their patterns through Load.
 */
namespace Bramblemane.Game;

/// <summary>
/// Makes materials of merge descriptions. A single layer is coloured while it is drawn; several are merged once into one
/// picture.
/// </summary>
public static class TextureMerger2Generator
{
    /// <summary>As many steps as a channel has.</summary>
    private const int Shades = 256;

    public static MergedMaterial? Generate(TextureMerger2Data data)
    {
        if (data.TextureSize is null)
        {
            Log.OE(data, "Missing Size Group in:", data.Name);
            return null;
        }

        if (data.Material is null)
        {
            Log.OE(data, "Missing Base Material in:", data.Name);
            return null;
        }

        // Matches exactly one layer with an empty AdditionalLayers. No layers at all, or a single
        // additional entry that is null, goes to Merge, which returns a material even when no
        // layer could be drawn.
        if (data is not { Layers: [var only], AdditionalLayers: [] })
        {
            return Merge(data, data.TextureSize.Default, data.Material);
        }

        return Load(data, only, 0) is { } pattern ? ColourWhileDrawn(data, only, pattern) : null;
    }

    private static MergedMaterial ColourWhileDrawn(TextureMerger2Data data, TextureMerger2Data.Layer layer, Texture pattern)
    {
        var material = Assets.Get<Material>("mapped").Copy("TMR_" + data.Name);
        material.SetTexture("image", pattern);
        material.SetRamp("ramp", layer.Colours!);
        var mask = layer.Mask;
        material.SetColour("channel", new Rgba(mask.X, mask.Y, mask.Z, mask.W));
        // The pattern itself becomes the result's picture, so it must not be disposed here as it
        // is in DrawLayers.
        return new MergedMaterial(material, pattern);
    }

    private static MergedMaterial Merge(TextureMerger2Data data, int size, Material baseMaterial)
    {
        var merged = new Texture(size, size, hasMipmaps: true);
        DrawLayers(merged, data, isLowest: true);
        for (var index = 0; index < data.AdditionalLayers.Length; index++)
        {
            if (data.AdditionalLayers[index] is { } additional)
            {
                DrawLayers(merged, additional, isLowest: false);
            }
            else
            {
                Log.OE(data, "Additional Layer", index, "is null.");
            }
        }

        merged.Apply();
        var material = baseMaterial.Copy("TM_" + data.Name);
        material.SetTexture("image", merged);
        return new MergedMaterial(material, merged);
    }

    /// <summary>
    /// Draws only the description's own Layers; the size, base material and AdditionalLayers of an
    /// additional one are not looked at.
    /// </summary>
    private static void DrawLayers(Texture target, TextureMerger2Data data, bool isLowest)
    {
        for (var index = 0; index < data.Layers.Length; index++)
        {
            using var pattern = data.Layers[index].Disabled ? null : Load(data, data.Layers[index], index);
            if (pattern is not null)
            {
                Draw(target, pattern, data.Layers[index], blends: !isLowest || index > 0);
            }
        }
    }

    /// <summary>
    /// Checks the colours as well as the texture, because ColourWhileDrawn and Draw use Colours
    /// without a null check.
    /// </summary>
    private static Texture? Load(TextureMerger2Data data, TextureMerger2Data.Layer layer, int index)
    {
        if (layer.Colours is not null && layer.Texture?.Texture is { } pattern)
        {
            return pattern;
        }

        Log.OE(data, "Layer", index, "does not have a texture assigned.");
        return null;
    }

    private static void Draw(Texture target, Texture pattern, TextureMerger2Data.Layer layer, bool blends)
    {
        var shades = Enumerable.Range(0, Shades).Select(shade => (Vector4)layer.Colours!.At(shade / (Shades - 1f))).ToArray();
        var mask = layer.Mask;
        for (var y = 0; y < target.Height; y++)
        {
            for (var x = 0; x < target.Width; x++)
            {
                // The chosen channels are added up: 0.75 in R and 0.5 in G give 1.25, which is
                // clamped to 1 and picks shade 255. With a target 4 wide and a pattern 256 wide, x
                // = 1 reads column 64.
                var place = Vector4.Dot(pattern[x * pattern.Width / target.Width, y * pattern.Height / target.Height], mask);
                var over = shades[(int)(Math.Clamp(place, 0, 1) * (Shades - 1))];
                var under = (Vector4)target[x, y];
                // With W set to 1, alpha builds up: 0.5 over 0.5 gives 0.75, and an opaque ground
                // stays opaque. Without blending, the layer's own alpha is written too.
                var mixed = blends ? Vector4.Lerp(under, over with { W = 1 }, over.W) : over;
                target[x, y] = new Rgba(mixed.X, mixed.Y, mixed.Z, mixed.W);
            }
        }
    }
}
