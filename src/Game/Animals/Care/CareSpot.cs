namespace Bramblemane.Game;

/// <summary>A stretch of an animal's coat as it moves in the world, and the side from which it is reached.</summary>
public sealed class CareSpot(Transform body, Transform bone, CareSpot.Shape shape)
{
    /// <summary>Away from the coat, with a length of 1.</summary>
    public Vector3 Outward => body.DirectionToWorld(Vector3.Normalize(shape.Outward));

    public Vector3 WhereToStand => (PlaceAt(0.5f) + (Outward.Flattened().NormalizedOrZero() * shape.Distance)) with { Y = body.Position.Y };

    /// <summary>Null where the left hand has nothing to do.</summary>
    public Vector3? PlaceOfLeftHand => shape.LeftHand is { } place ? bone.ToWorld(place) : null;

    /// <param name="stroke">From 0, where a stroke begins, to 1.</param>
    public Vector3 PlaceAt(float stroke) => bone.ToWorld(shape.At + (shape.Stroke * stroke));

    /// <summary>Places are measured from the bone of a grown animal at rest.</summary>
    public sealed class Shape
    {
        [Required]
        public string Bone = "";

        public Vector3 At;
        public Vector3 Stroke;
        public Vector3? LeftHand;
        public Vector3 Outward = -Vector3.UnitX;

        /// <summary>How far from the place the rider stands.</summary>
        public float Distance = 0.36f;
    }
}
