namespace Bramblemane.Game;

/// <summary>Describes how the picture of an item, animal or person is taken.</summary>
public abstract class BaseScreenshotterAsset : DataAsset
{
    /// <summary>Half the height that the picture shows, in metres; 0 makes the thing as large as it fits.</summary>
    public float Size;

    /// <summary>Enlarges a thing that is made to fit; the bounds of a small body that bends are much wider than it is.</summary>
    public float Zoom = 1;

    /// <summary>Where the thing stands before a camera that looks at the origin. Left out, it stands in the middle of the picture.</summary>
    public Vector3 Position;

    /// <summary>In degrees about each axis.</summary>
    public Vector3 Rotation;

    public Sprite? ForegroundSprite;

    public Sprite? BackgroundSprite;

    /// <summary>What the picture shows. Descriptions of the same subject share their pictures.</summary>
    public virtual object Subject => this;

    /// <summary>Makes the thing to be photographed; null when there is none.</summary>
    public abstract SceneObject? GetTemplate();
}
