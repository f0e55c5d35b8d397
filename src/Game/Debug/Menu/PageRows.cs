namespace Bramblemane.Game.DebugMenu;

/// <summary>The scrolling list that a page writes itself into.</summary>
[OnRectangle]
public sealed class PageRows : Component
{
    [Authored]
    [Required]
    private Transform _content = null!;

    [Authored]
    [Required]
    private Template _rowTemplate = null!;

    [Authored]
    [Required]
    private Template _headingTemplate = null!;

    [Authored]
    [Required]
    private Template _textTemplate = null!;

    [Authored]
    [Required]
    private Template _barTemplate = null!;

    [Sibling]
    private ScrollView _scrollView = null!;

    /// <summary>What the rows show may have changed; the page writes them anew in its next step.</summary>
    public bool IsStale { get; private set; }

    public void MarkStale() => IsStale = true;

    public void Clear()
    {
        IsStale = false;
        foreach (var row in _content.Children.ToArray())
        {
            row.SceneObject.Destroy();
        }
    }

    /// <summary>A caption with room for controls beside it.</summary>
    public PageRow Add(string caption)
    {
        var row = _rowTemplate.Instantiate(_content).Require<PageRow>();
        row.Setup(caption, this);
        return row;
    }

    public void AddHeading(string text) => _headingTemplate.Instantiate(_content).Require<Label>().Text = text;

    public Label AddText(string text)
    {
        var label = _textTemplate.Instantiate(_content).Require<Label>();
        label.Text = text;
        return label;
    }

    /// <summary>A line as wide as the page; it is a button if there is something to do.</summary>
    public void AddBar(string text, Rgba color, Action? onClick = null)
    {
        var bar = _barTemplate.Instantiate(_content);
        bar.Name = bar.RequireInChildren<Label>().Text = text;
        bar.Require<Image>().Color = color;
        bar.Require<Button>().Enabled = onClick is not null;
        bar.Require<Button>().Clicked.Add(_ => Work(onClick!));
    }

    public void ScrollToTop() => _scrollView.NormalizedPosition = Vector2.UnitY;

    public void ScrollToBottom() => _scrollView.NormalizedPosition = Vector2.Zero;

    internal void Work(Action control)
    {
        MarkStale();
        control();
    }
}
