namespace Bramblemane.Game;

/// <summary>Asks a question with up to three answers. The normal button only closes it and selects nothing.</summary>
public sealed class QuestionWindow : Window
{
    private double _answersFrom;

    [Required]
    [Authored]
    private CanvasGroup _answers = null!;

    [Required]
    public Label TextTitle = null!;

    [Required]
    public Label TextContent = null!;

    [Required]
    public Button BtnRed = null!;

    [Required]
    public Button BtnGreen = null!;

    [Required]
    public Button BtnNormal = null!;

    [Required]
    public Graphic ImgBackground = null!;

    public bool SelectedRed { get; private set; }

    public bool SelectedGreen { get; private set; }

    /// <summary>Whether the world behind it is dimmed.</summary>
    public bool ShowBackground
    {
        set => ImgBackground.Enabled = value;
    }

    /// <summary>A button without a text is not there.</summary>
    public void Setup(string title, string content, string? redButton, string? greenButton, string? normalButton)
    {
        TextTitle.Text = title;
        TextContent.Text = content;
        ShowButton(BtnRed, redButton);
        ShowButton(BtnGreen, greenButton);
        ShowButton(BtnNormal, normalButton);
    }

    /// <summary>The second half of a double click must not answer what nobody has read.</summary>
    public void IgnoreClicksFor(float seconds)
    {
        _answersFrom = Clock.UnscaledTime + seconds;
        _answers.BlocksRaycasts = false;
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

    protected override void OnStep() => _answers.BlocksRaycasts = Clock.UnscaledTime >= _answersFrom;

    private static void ShowButton(Button? button, string? text)
    {
        button?.SceneObject.ActiveSelf = text is not null;
        LabelOf(button)?.Text = text ?? "";
    }

    private static Label? LabelOf(Button? button) => button?.SceneObject.GetInChildren<Label>(inactiveToo: true);
}
