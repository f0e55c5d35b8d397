namespace Bramblemane.Game;

/// <summary>
/// A surface put together from patterns: each layer says which channels of its picture choose from which colours. The same
/// pattern in other colours costs no other picture.
/// </summary>
public sealed class TextureMerger2Data : DataAsset
{
    [Required]
    public TextureMerger2SizeGroup? TextureSize;

    /// <summary>What several layers are merged for: everything but the picture is taken from here.</summary>
    [Required]
    public Material? Material;

    /// <summary>From the lowest to the highest.</summary>
    [Required]
    public Layer[] Layers = [];

    /// <summary>Others whose layers come on top, one after the other.</summary>
    public TextureMerger2Data?[] AdditionalLayers = [];

    [Flags]
    public enum Channels
    {
        None = 0,
        R = 2,
        G = 4,
        B = 8,
        A = 16,
    }

    protected override void Check(ContentCheck check)
    {
        foreach (var layer in Layers)
        {
            check.Require(Assets.FindFile(layer.Texture) is not null, nameof(Layers), $"there is no image \"{layer.Texture}\"");
            check.Require(layer.Colours is not null, nameof(Layers), "every layer needs a gradient");
        }
    }

    public sealed class Layer
    {
        public bool Disabled;

        /// <summary>An image below the content folder, without extension.</summary>
        [Required]
        public string Texture = "";

        /// <summary>Counts before <see cref="Gradient"/>.</summary>
        public TextureMerger2Gradient? GradientData;

        public ColourRamp? Gradient;

        public Channels Channel = Channels.R;

        public ColourRamp? Colours => GradientData?.Gradient ?? Gradient;

        public Vector4 Mask => new(
            Channel.HasFlag(Channels.R) ? 1 : 0,
            Channel.HasFlag(Channels.G) ? 1 : 0,
            Channel.HasFlag(Channels.B) ? 1 : 0,
            Channel.HasFlag(Channels.A) ? 1 : 0);
    }
}
