/*
 * Makes controls from templates as children of the row and gives the row back, so that calls
 * chain. Each handler runs through PageRows.Work, which marks the rows stale before the action,
 * and the page then clears and rewrites them in its next step. A caption or state is therefore
 * fixed when built, and a change shows through the rebuild.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>A caption and the controls that belong to it.</summary>
[OnRectangle]
public sealed class PageRow : Component
{
    [Authored]
    [Required]
    private Label _caption = null!;

    [Authored]
    [Required]
    private Template _buttonTemplate = null!;

    [Authored]
    [Required]
    private Template _toggleTemplate = null!;

    [Authored]
    [Required]
    private Template _dropDownTemplate = null!;

    /// <summary>
    /// Set by Setup, which PageRows.Add calls straight after making the row; the handlers need it
    /// when they fire.
    /// </summary>
    private PageRows _rows = null!;

    public PageRow Button(string text, Action onClick, bool isUsable = true)
    {
        var button = Add<Button>(_buttonTemplate, text);
        button.Interactable = isUsable;
        button.Clicked.Add(_ => _rows.Work(onClick));
        return this;
    }

    /// <summary>One button for each amount, with its sign.</summary>
    public PageRow Amounts(Action<int> onClick, params int[] amounts)
    {
        foreach (var amount in amounts)
        {
            // The format has its own part for negatives: 50 reads +50, -5 reads -5, and zero reads
            // +0.
            Button($"{amount:+0;-0}", () => onClick(amount));
        }

        return this;
    }

    /// <summary>One button for each level from <paramref name="first"/> to <paramref name="last"/>.</summary>
    public PageRow Levels(Action<int> onClick, int first, int last)
    {
        // Both ends count: 1 to 5 makes 5 - 1 + 1 = 5 buttons.
        foreach (var level in Enumerable.Range(first, last - first + 1))
        {
            Button($"{level}", () => onClick(level));
        }

        return this;
    }

    public PageRow Toggle(string text, bool isOn, Action<bool> onChange)
    {
        var toggle = Add<Toggle>(_toggleTemplate, text);
        // Set quietly and before the handler is added, so that building a row does not call
        // onChange.
        toggle.SetQuietly(isOn);
        toggle.Changed.Add(value => _rows.Work(() => onChange(value)));
        return this;
    }

    public PageRow DropDown(IEnumerable<string> options, int chosen, Action<int> onChange)
    {
        var dropDown = _dropDownTemplate.Instantiate(Transform).Require<DropDown>();
        dropDown.Options = [.. options];
        dropDown.Value = chosen;
        dropDown.Refresh();
        // Added last, so that setting the value above cannot reach onChange.
        dropDown.Changed.Add(value => _rows.Work(() => onChange(value)));
        return this;
    }

    internal void Setup(string caption, PageRows rows) => (SceneObject.Name, _caption.Text, _rows) = (caption, caption, rows);

    private T Add<T>(Template template, string text)
        where T : Widget
    {
        var control = template.Instantiate(Transform);
        control.Name = control.RequireInChildren<Label>().Text = text;
        return control.Require<T>();
    }
}
