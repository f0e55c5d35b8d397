using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>A line through points, of even width from every side, such as the arc of a jump.</summary>
public sealed class LineRenderer : Renderer
{
    private readonly List<PictureQuad> _pieces = [];

    /// <summary>In world units, or relative to the object unless <see cref="IsInWorld"/>.</summary>
    [Authored]
    public List<Vector3> Points { get; set; } = [];

    [Authored]
    public bool IsInWorld { get; set; } = true;

    [Authored]
    public float Width { get; set; } = 0.08f;

    [Authored]
    public Rgba StartColour { get; set; } = Rgba.White;

    [Authored]
    public Rgba EndColour { get; set; } = Rgba.White;

    public override Bounds Bounds
    {
        get
        {
            var box = Bounds.Around(PointAt(0), new Vector3(Width));
            for (var index = 1; index < Points.Count; index++)
            {
                box = box.Join(Bounds.Around(PointAt(index), new Vector3(Width)));
            }

            return box;
        }
    }

    internal override bool IsTransparent => true;

    internal override void Paint(PaintPass pass)
    {
        _pieces.Clear();
        for (var index = 1; index < Points.Count; index++)
        {
            var colour = Rgba.Lerp(StartColour, EndColour, (index - 0.5f) / (Points.Count - 1));
            _pieces.Add(PictureQuad.Between(pass.View, PointAt(index - 1), PointAt(index), Width, colour));
        }

        pass.PaintPictures(Texture.White, CollectionsMarshal.AsSpan(_pieces));
    }

    private Vector3 PointAt(int index) =>
        Points.Count == 0 ? Transform.Position : IsInWorld ? Points[index] : Transform.ToWorld(Points[index]);
}
