/*
 * Keeps the index of one chosen string and shows that string in a caption. A click or submit
 * toggles the list: opening copies the pattern row for each option and lays a shield beneath the
 * list. Picking a row closes the list and sets Value, which refreshes the caption and then tells
 * OnChange and the listeners. Rows and shield are made anew at each opening and destroyed by
 * Close.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows one of several options, and all of them in a list when it is clicked.</summary>
[ShortForm(nameof(OnChange))]
public class DropDown : Widget, IPointerClick, ISubmit, ICancel
{
    private const int OnTopOfEverything = 30_000;

    /// <summary>Shows the chosen option.</summary>
    [Required]
    public Label? Caption;

    /// <summary>The list that opens; switched off in the template.</summary>
    [Required]
    public SceneObject? List;

    /// <summary>The row that is copied for every option; it needs a button and a label.</summary>
    [Required]
    public SceneObject? Row;

    /// <summary>Call <see cref="Refresh"/> after changing them from code.</summary>
    public List<string> Options = [];

    public Operation? OnChange;

    [Authored]
    private int _value;

    private readonly List<SceneObject> _rows = [];
    private SceneObject? _shield;

    public Listeners<int> Changed { get; } = new();

    public bool IsOpen => List?.ActiveSelf == true;

    /// <summary>The place of the chosen option.</summary>
    public int Value
    {
        get => _value;
        set
        {
            // Clamped to the options there are: of three options, 7 chooses index 2, and with none
            // the index is 0. Setting the index it already has tells nobody.
            value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
            if (value == _value)
            {
                return;
            }

            _value = value;
            Refresh();
            OnChange?.Call(this, value);
            Changed.Invoke(value, this);
        }
    }

    /// <summary>
    /// The caption is blank when the options have become too few for the stored index; the index
    /// itself stays as it is.
    /// </summary>
    public void Refresh() => Caption?.Text = _value < Options.Count ? Options[_value] : "";

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.PointerId >= PointerEvent.LeftMouse)
        {
            OnSubmit();
        }
    }

    public void OnSubmit()
    {
        if (IsOpen)
        {
            Close();
        }
        else if (CanBeUsed && List is not null && Row is not null)
        {
            Open(List, Row);
        }
    }

    public void OnCancel() => Close();

    public void Close()
    {
        List?.ActiveSelf = false;
        _shield?.Destroy();
        _shield = null;
        foreach (var row in _rows)
        {
            row.Destroy();
        }

        _rows.Clear();
    }

    public override void CheckContent(Action<string, string> report) => CheckOperation(OnChange, nameof(OnChange), report);

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Refresh();
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        // A widget switched off while its list is open must still take down the shield and the
        // rows, which only Close destroys.
        Close();
    }

    private void Open(SceneObject list, SceneObject pattern)
    {
        // One above the shield, so that rows get their clicks and the shield only those beside the
        // list.
        PutOnTop(list, OnTopOfEverything + 1);
        pattern.ActiveSelf = false;
        for (var option = 0; option < Options.Count; option++)
        {
            // Each callback needs its own copy: a for loop shares one variable between its rounds,
            // so every row would otherwise choose Options.Count.
            var chosen = option;
            var row = Template.Copy(pattern, pattern.Transform.Parent);
            row.GetInChildren<Label>(inactiveToo: true)?.Text = Options[option];
            row.GetInChildren<Button>(inactiveToo: true)?.Clicked.Add(_ => Choose(chosen));
            row.ActiveSelf = true;
            _rows.Add(row);
        }

        // Whatever is pressed beside the list closes it and does nothing else.
        var shield = RectTransform.Create("shield");
        _shield = shield.SceneObject;
        shield.Fill();
        PutOnTop(_shield, OnTopOfEverything);
        _shield.Add<Image>().Color = Rgba.Clear;
        var closing = _shield.Add<Button>();
        closing.GivesWay = false;
        closing.Clicked.Add(_ => Close());
        list.ActiveSelf = true;
    }

    private void Choose(int option)
    {
        // Closes before setting the value, so that the callbacks of Value run with the list
        // already shut.
        Close();
        Value = option;
    }

    private static void PutOnTop(SceneObject part, int order)
    {
        var canvas = part.Get<Canvas>() ?? part.Add<Canvas>();
        canvas.SortingOrder = order;
        canvas.EscapesClip = true;
    }
}
