namespace Bramblemane.Game;

/// <summary>
/// Presses of the player's finger on the world. A handler that wants the press for itself calls Use on its copy of the
/// event; the raiser reads Used afterwards.
/// </summary>
public sealed partial class Player
{
    /// <summary>A finger went down on an object of the world.</summary>
    public record struct FingerDownEvent(SceneObject SceneObject, Vector3 Point)
    {
        private readonly UsedFlag<FingerDownEvent> _flag = new();

        public FingerDownEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public readonly bool Used { get => _flag.IsSet; set => _flag.IsSet = value; }

        public readonly void Use() => Used = true;
    }

    /// <summary>A press has outlasted a click without moving away.</summary>
    public record struct BegunLongPressEvent(SceneObject SceneObject, Vector3 Point)
    {
        private readonly UsedFlag<BegunLongPressEvent> _flag = new();

        public BegunLongPressEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public readonly bool Used { get => _flag.IsSet; set => _flag.IsSet = value; }

        public readonly void Use() => Used = true;
    }

    /// <summary>A press has lasted long enough to be meant as a long one.</summary>
    public record struct LongPressEvent(SceneObject SceneObject, Vector3 Point)
    {
        private readonly UsedFlag<LongPressEvent> _flag = new();

        public LongPressEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public readonly bool Used { get => _flag.IsSet; set => _flag.IsSet = value; }

        public readonly void Use() => Used = true;
    }

    /// <summary>The finger was lifted; the object is the one it went down on.</summary>
    public record struct FingerUpEvent(SceneObject? SceneObject, Vector3 Point)
    {
        private readonly UsedFlag<FingerUpEvent> _flag = new();

        public FingerUpEvent(SceneObject sceneObject)
            : this(sceneObject, sceneObject.Transform.Position)
        {
        }

        public readonly bool Used { get => _flag.IsSet; set => _flag.IsSet = value; }

        public readonly void Use() => Used = true;
    }

    /// <summary>The finger moves, away from where it went down.</summary>
    public record struct InputDragEvent(Vector3 PointStart, Vector3 PointEnd)
    {
        private readonly UsedFlag<InputDragEvent> _flag = new();

        public readonly bool Used { get => _flag.IsSet; set => _flag.IsSet = value; }

        public readonly void Use() => Used = true;
    }

    /// <summary>One flag for each kind of event, which all copies of an event share. Making a new event clears it.</summary>
    private readonly record struct UsedFlag<TEvent>
    {
        private static bool _isSet;

        public UsedFlag() => _isSet = false;

        public bool IsSet { get => _isSet; set => _isSet = value; }
    }
}
