namespace Bramblemane.Engine;

/// <summary>A key, a mouse button or a finger: whatever can be down or up.</summary>
internal readonly record struct InputControl(InputControl.Sort Kind, int Number)
{
    public enum Sort
    {
        Key,
        MouseButton,
        Finger,
    }

    public static implicit operator InputControl(Key key) => new(Sort.Key, (int)key);

    public static implicit operator InputControl(MouseButton button) => new(Sort.MouseButton, (int)button);

    public static implicit operator InputControl(Touch touch) => new(Sort.Finger, touch.FingerId);
}
