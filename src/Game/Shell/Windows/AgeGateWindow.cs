namespace Bramblemane.Game;

/// <summary>A row of boxes that is filled from a pad of digits. It keeps nothing of what was typed.</summary>
public sealed class AgeGateWindow : Window
{
    /// <summary>Each types what its label says.</summary>
    [Required]
    [Authored]
    private Button[] _numericKeys = [];

    [Required]
    [Authored]
    private Label[] _textBoxes = [];

    public override void Initialize()
    {
        foreach (var key in _numericKeys)
        {
            key.Clicked.Add(_ => OnAddText(key.SceneObject.RequireInChildren<Label>().Text));
        }
    }

    public void OnAddText(string text) => Array.Find(_textBoxes, box => box.Text.Length == 0)?.Text = text;

    public void OnDeleteText() => Array.FindLast(_textBoxes, box => box.Text.Length > 0)?.Text = "";
}
