namespace Bramblemane.Game;

/// <summary>The pad that floats under the finger: its middle stays behind, and the dot shows where to go.</summary>
internal sealed class DirectionPad
{
    private readonly SceneObject _sceneObject;
    private readonly RectTransform _background;
    private readonly RectTransform _dot;

    public DirectionPad(Template template)
    {
        _sceneObject = template.Instantiate();

        // Tutorials find the pad by its name.
        _sceneObject.Name = template.Name;
        _background = (RectTransform)_sceneObject.Transform.Children[0];
        _dot = (RectTransform)_sceneObject.Transform.Children[1];
        Hide();
    }

    private float Width => _background.Rect.Width / 2;

    private float DeadZone => 0.15f * Width;

    private bool IsShown => _background.SceneObject.ActiveSelf;

    public void PlaceAt(Vector3 finger) => _background.Position = _dot.Position = finger;

    public void Hide() => Show(isShown: false);

    public void Destroy() => _sceneObject.Destroy();

    /// <summary>
    /// Follows the finger and answers where it points, right and up, with length 1; none while it rests near the middle.
    /// The pad appears where the finger has left the place that it pressed, however fast it did.
    /// </summary>
    public Vector2 Follow(InputManager.IInputData finger)
    {
        const float Reach = 2.5f;
        if (!IsShown && finger.DeltaDistanceSinceDown > DeadZone)
        {
            Show(isShown: true);
            PlaceAt(finger.PositionAtDown + ((finger.Position - finger.PositionAtDown).NormalizedOrZero() * DeadZone));
        }

        _dot.Position = finger.Position;
        var way = finger.Position - _background.Position;
        var length = way.Length();
        var direction = way.NormalizedOrZero();
        _background.Position = finger.Position - (direction * MathF.Min(length, Reach * Width));
        return length < DeadZone ? Vector2.Zero : new Vector2(direction.X, direction.Y);
    }

    private void Show(bool isShown) => _background.SceneObject.ActiveSelf = _dot.SceneObject.ActiveSelf = isShown;
}
