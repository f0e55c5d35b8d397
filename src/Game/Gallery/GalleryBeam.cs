namespace Bramblemane.Game;

/// <summary>Sweeps a ray round and draws it as far as it gets; it is red while something solid is near its end.</summary>
public sealed class GalleryBeam : Component
{
    private const float Length = 9;
    private const float DegreesASecond = 30;
    private const float Near = 0.6f;

    private readonly Collider[] _found = new Collider[1];

    [Sibling]
    private LineRenderer _line = null!;

    protected override void OnStep()
    {
        Transform.Rotation = Turn.Yaw((float)Clock.Time * DegreesASecond);
        var ray = new Ray(Transform.Position, Transform.Forward);
        var end = Physics.Cast(ray, out var hit, Length) ? hit.Point : ray.At(Length);
        _line.Points = [ray.Origin, end];
        _line.StartColour = _line.EndColour = Physics.OverlapSphere(end, Near, _found) > 0 ? Rgba.Parse("E8553D") : Rgba.White;
    }
}
