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

        return data is { Layers: [var only], AdditionalLayers: [] } && Load(data, only, 0) is { } pattern
            ? ColourWhileDrawn(data, only, pattern)
            : Merge(data, data.TextureSize.Default, data.Material);
    }

    private static MergedMaterial ColourWhileDrawn(TextureMerger2Data data, TextureMerger2Data.Layer layer, Texture pattern)
    {
        var material = Assets.Get<Material>("mapped").Copy();
        material.SetTexture("image", pattern);
        material.SetRamp("ramp", layer.Colours!);
        var mask = layer.Mask;
        material.SetColour("channel", new Rgba(mask.X, mask.Y, mask.Z, mask.W));
        return new MergedMaterial(material, pattern);
    }

    private static MergedMaterial Merge(TextureMerger2Data data, int size, Material baseMaterial)
    {
        var merged = new Texture(size, size, hasMipmaps: true);
        var isFirst = true;
        foreach (var source in data.AdditionalLayers.Prepend(data))
        {
            for (var index = 0; index < source.Layers.Length; index++)
            {
                if (!source.Layers[index].Disabled && Load(source, source.Layers[index], index) is { } pattern)
                {
                    Draw(merged, pattern, source.Layers[index], blends: !isFirst || index > 0);
                    pattern.Dispose();
                }
            }

            isFirst = false;
        }

        var material = baseMaterial.Copy();
        material.SetTexture("image", merged);
        return new MergedMaterial(material, merged);
    }

    private static Texture? Load(TextureMerger2Data data, TextureMerger2Data.Layer layer, int index)
    {
        if (Assets.FindFile(layer.Texture) is { } file && layer.Colours is not null)
        {
            return Texture.FromFile(file, hasMipmaps: true, repeats: true);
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
                var place = Vector4.Dot(pattern[x * pattern.Width / target.Width, y * pattern.Height / target.Height], mask);
                var over = shades[(int)(Math.Clamp(place, 0, 1) * (Shades - 1))];
                var under = (Vector4)target[x, y];
                var mixed = blends ? Vector4.Lerp(under, over with { W = 1 }, over.W) : over;
                target[x, y] = new Rgba(mixed.X, mixed.Y, mixed.Z, mixed.W);
            }
        }

        target.Apply();
    }
}
