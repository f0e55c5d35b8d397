namespace Bramblemane.Game;

/// <summary>
/// A surface put together from patterns: each layer says which channels of its picture choose from which colours. The same
/// pattern in other colours costs no other picture.
/// </summary>
public sealed class TextureMerger2Data : DataAsset
{
    private static int _count;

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

    /// <summary>Tells it from all others without keeping it in memory; never 0.</summary>
    public int Key { get; } = Interlocked.Increment(ref _count);

    protected override void Check(ContentCheck check)
    {
        foreach (var layer in Layers)
        {
            check.Require(layer.Colours is not null, nameof(Layers), "every layer needs a gradient");
        }
    }

    public sealed class Layer
    {
        public bool Disabled;

        [Required]
        public WeakTexture2D? Texture;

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
