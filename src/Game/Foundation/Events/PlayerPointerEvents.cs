namespace Bramblemane.Game;

/// <summary>
/// A press of the player's finger on the world. A handler that takes the press over calls Use on its copy; the raiser
/// reads Used afterwards. The answer belongs to the kind of event, not to the copy, and is taken back by the next event made.
/// </summary>
public sealed partial class Player
{
    /// <summary>A finger went down on an object of the world.</summary>
    public record struct FingerDownEvent
    {
        private static bool _used;

        public FingerDownEvent(SceneObject sceneObject, Vector3 point)
        {
            _used = false;
            SceneObject = sceneObject;
            Point = point;
        }

        public FingerDownEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public SceneObject SceneObject { get; set; }

        public Vector3 Point { get; set; }

        public readonly bool Used
        {
            get => _used;
            set => _used = value;
        }

        public readonly void Use() => _used = true;
    }

    /// <summary>A press has outlasted a click without moving away.</summary>
    public record struct BegunLongPressEvent
    {
        private static bool _used;

        public BegunLongPressEvent(SceneObject sceneObject, Vector3 point)
        {
            _used = false;
            SceneObject = sceneObject;
            Point = point;
        }

        public BegunLongPressEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public SceneObject SceneObject { get; set; }

        public Vector3 Point { get; set; }

        public readonly bool Used
        {
            get => _used;
            set => _used = value;
        }

        public readonly void Use() => _used = true;
    }

    /// <summary>A press has lasted long enough to be meant as a long one.</summary>
    public record struct LongPressEvent
    {
        private static bool _used;

        public LongPressEvent(SceneObject sceneObject, Vector3 point)
        {
            _used = false;
            SceneObject = sceneObject;
            Point = point;
        }

        public LongPressEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public SceneObject SceneObject { get; set; }

        public Vector3 Point { get; set; }

        public readonly bool Used
        {
            get => _used;
            set => _used = value;
        }

        public readonly void Use() => _used = true;
    }

    /// <summary>The finger was lifted; the object is the one it went down on.</summary>
    public record struct FingerUpEvent
    {
        private static bool _used;

        public FingerUpEvent(SceneObject? sceneObject, Vector3 point)
        {
            _used = false;
            SceneObject = sceneObject;
            Point = point;
        }

        public FingerUpEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public SceneObject? SceneObject { get; set; }

        public Vector3 Point { get; set; }

        public readonly bool Used
        {
            get => _used;
            set => _used = value;
        }

        public readonly void Use() => _used = true;
    }

    /// <summary>The finger moves, away from where it went down.</summary>
    public record struct InputDragEvent
    {
        private static bool _used;

        public InputDragEvent(Vector3 pointStart, Vector3 pointEnd)
        {
            _used = false;
            PointStart = pointStart;
            PointEnd = pointEnd;
        }

        public Vector3 PointStart { get; set; }

        public Vector3 PointEnd { get; set; }

        public readonly bool Used
        {
            get => _used;
            set => _used = value;
        }

        public readonly void Use() => _used = true;
    }
}
