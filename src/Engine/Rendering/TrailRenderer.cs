using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>Draws the way its object came in the last moments, fading towards the end.</summary>
public sealed class TrailRenderer : Renderer
{
    private readonly List<(Vector3 Point, double Time)> _way = [];
    private readonly List<PictureQuad> _pieces = [];

    /// <summary>How many seconds of the way are seen.</summary>
    [Authored]
    public float Seconds { get; set; } = 1;

    [Authored]
    public float Width { get; set; } = 0.1f;

    [Authored]
    public Rgba Colour { get; set; } = Rgba.White;

    /// <summary>How far it moves before the way gets another point.</summary>
    [Authored]
    public float PointDistance { get; set; } = 0.1f;

    public override Bounds Bounds => _way.Aggregate(
        Bounds.Around(Transform.Position, new Vector3(Width)), (box, step) => box.Join(Bounds.Around(step.Point, new Vector3(Width))));

    internal override bool IsTransparent => true;

    /// <summary>Begins anew, as after a jump to another place.</summary>
    public void Clear() => _way.Clear();

    internal override void Paint(PaintPass pass)
    {
        _pieces.Clear();
        var last = WorldAt(pass.Blend).Translation;
        for (var index = _way.Count - 1; index >= 0; index--)
        {
            var age = (float)((Clock.Time - _way[index].Time) / Seconds);
            _pieces.Add(PictureQuad.Between(
                pass.View, last, _way[index].Point, Width * (1 - (age * 0.7f)), Colour.WithAlpha(Colour.A * Math.Clamp(1 - age, 0, 1))));
            last = _way[index].Point;
        }

        pass.PaintPictures(Texture.White, CollectionsMarshal.AsSpan(_pieces));
    }

    protected internal override void OnLateStep()
    {
        _way.RemoveAll(step => Clock.Time - step.Time > Seconds);
        if (_way.Count == 0 || Vector3.Distance(_way[^1].Point, Transform.Position) >= PointDistance)
        {
            _way.Add((Transform.Position, Clock.Time));
        }
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Clear();
    }
}
