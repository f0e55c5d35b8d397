namespace Bramblemane.Game;

/// <summary>Gives a text letters as high as its element allows.</summary>
[OnRectangle]
public sealed class TextFontScaleByRectSize : Component
{
    [Authored]
    private Vector2 _referenceRectSize;

    [Authored]
    private float _referenceFontSize;

    protected override void OnStart()
    {
        if (_referenceRectSize.Y != 0 && _referenceFontSize != 0)
        {
            Get<Label>()?.Size = _referenceFontSize * ((RectTransform)Transform).Size.Y / _referenceRectSize.Y;
        }
    }
}
