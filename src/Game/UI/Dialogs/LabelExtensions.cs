namespace Bramblemane.Game;

public static class LabelExtensions
{
    /// <summary>Sets the text and hides the label while there is none.</summary>
    public static void ShowText(this Label label, string text)
    {
        label.Text = text;
        label.SceneObject.ActiveSelf = text.Length > 0;
    }
}
