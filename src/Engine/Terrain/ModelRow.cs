using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Sets copies of a model end to end along a line over the ground, as fences, hedges and walls stand.</summary>
[CreationOrder(-80)]
public sealed class ModelRow : Component
{
    /// <summary>The models it takes in turn; their length runs along x.</summary>
    [Authored]
    [ModelName]
    public string[] Models { get; set; } = [];

    /// <summary>Corners as x and z in the world.</summary>
    [Authored]
    public List<Vector2> Along { get; set; } = [];

    /// <summary>How long one piece is.</summary>
    [Authored]
    public float PieceLength { get; set; } = 2.4f;

    /// <summary>Height and thickness of what stands in the way; 0 lets everybody through.</summary>
    [Authored]
    public Vector2 Solid { get; set; } = new(1.2f, 0.2f);

    protected internal override void OnWake()
    {
        var number = 0;
        for (var corner = 1; corner < Along.Count; corner++)
        {
            var (from, to) = (Along[corner - 1], Along[corner]);
            var count = Math.Max(1, (int)MathF.Round(Vector2.Distance(from, to) / PieceLength));
            for (var piece = 0; piece < count; piece++)
            {
                Place(
                    Models[number++ % Models.Length],
                    OnGround(Vector2.Lerp(from, to, piece / (float)count)),
                    OnGround(Vector2.Lerp(from, to, (piece + 1) / (float)count)));
            }
        }
    }

    private static Vector3 OnGround(Vector2 place) => new(place.X, Terrain.Current?.HeightAt(place.X, place.Y) ?? 0, place.Y);

    private void Place(string model, Vector3 from, Vector3 to)
    {
        var piece = SceneObject.Create(model, Transform);
        piece.Layer = SceneObject.Layer;
        var right = Vector3.Normalize(to - from);
        var forward = Vector3.Cross(right, Vector3.UnitY);
        piece.Transform.SetPose((from + to) / 2, Turn.Look(forward, Vector3.Cross(forward, right)));
        piece.Transform.LocalScale = new Vector3(Vector3.Distance(from, to) / PieceLength, 1, 1);
        piece.Add<MeshRenderer>().Model = model;
        if (Solid.X > 0)
        {
            piece.Add(new BoxCollider { Center = new Vector3(0, Solid.X / 2, 0), Size = new Vector3(PieceLength, Solid.X, Solid.Y) });
        }
    }
}
