namespace Bramblemane.Game;

/// <summary>Marks out on the ground where the tasks of an area take place: an oval, which turns with its object.</summary>
public sealed class QuestAreaMarker : LevelMapElement
{
    [Required]
    public QuestArea Area = null!;

    /// <summary>Tells apart several markers of one area, each of which counts once; from 0 to 30.</summary>
    public int Number;

    /// <summary>For a task about one wild animal: the player is led to it, not to the middle of the area.</summary>
    [Authored]
    public HorseSpawner? HomeOfAnimal { get; private set; }

    /// <summary>In metres, along the object's right and forward.</summary>
    public Vector2 Size = new(12);

    public override LevelMapElementType Type => LevelMapElementType.QuestArea;

    /// <param name="angle">In radians from the horizontal axis.</param>
    public static float GetRadiusOfOvalAtAngle(float angle, float horizontalR, float verticalR) =>
        horizontalR * verticalR / float.Hypot(horizontalR * MathF.Sin(angle), verticalR * MathF.Cos(angle));

    public bool Contains(Vector3 point)
    {
        var way = Transform.DirectionToLocal(point - Transform.Position).Flattened();
        return way.Length() < GetRadiusOfOvalAtAngle(MathF.Atan2(way.Z, way.X), Size.X / 2, Size.Y / 2);
    }
}
