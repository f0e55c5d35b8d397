namespace Bramblemane.Game;

/// <summary>Asks for as much room as the largest of the elements below it.</summary>
[OnRectangle]
public sealed class UIUseChildLayoutElement : Component
{
    public void UpdateLayout()
    {
        var own = Require<LayoutElement>();
        var (width, height) = (0f, 0f);
        foreach (var element in SceneObject.GetAllInChildren<LayoutElement>().Where(element => element != own))
        {
            width = MathF.Max(width, element.PreferredWidth);
            height = MathF.Max(height, element.PreferredHeight);
        }

        (own.PreferredWidth, own.PreferredHeight) = (width, height);
    }

    protected override void OnEnable() => UpdateLayout();
}
