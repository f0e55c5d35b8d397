namespace Bramblemane.Game;

/// <summary>Asks a question with up to three answers. The normal button only closes it and selects nothing.</summary>
public sealed class QuestionWindow : Window
{
    [Required]
    public Label? TextTitle;

    [Required]
    public Label? TextContent;

    [Required]
    public Button? BtnRed;

    [Required]
    public Button? BtnGreen;

    [Required]
    public Button? BtnNormal;

    [Required]
    public Graphic? ImgBackground;

    public bool SelectedRed { get; private set; }

    public bool SelectedGreen { get; private set; }

    /// <summary>Whether the world behind it is dimmed.</summary>
    public bool ShowBackground
    {
        set => ImgBackground?.Enabled = value;
    }

    /// <summary>A button without a text is not there.</summary>
    public void Setup(string title, string content, string? redButton, string? greenButton, string? normalButton)
    {
        TextTitle?.Text = title;
        TextContent?.Text = content;
        ShowButton(BtnRed, redButton);
        ShowButton(BtnGreen, greenButton);
        ShowButton(BtnNormal, normalButton);
    }

    public override void Initialize()
    {
    }

    public void SelectRed()
    {
        SelectedRed = true;
        Close();
    }

    public void SelectGreen()
    {
        SelectedGreen = true;
        Close();
    }

    private static void ShowButton(Button? button, string? text)
    {
        button?.SceneObject.ActiveSelf = text is not null;
        button?.SceneObject.GetInChildren<Label>(inactiveToo: true)?.Text = text ?? "";
    }
}
