/*
 * Holds an editable text and turns typed text, keys, clipboard and pointer into edits of it.
 * Insert and Replace reduce each edit to a new whole text and caret, and SetText alone filters it,
 * stores it, writes it to the label and reports a change. Caret and anchor are indexes into that
 * text; the characters between them are selected, none when they are equal. Show then brings
 * placeholder, frame, cursor and scroll position in line with this state, so whatever alters text,
 * caret or anchor has to call it afterwards. Pressing Enter in a field without lines only drops
 * the selection in the event system; the finish is reported by OnDeselect.
 */
using System.Globalization;
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Lets the player write: with caret, selection by mouse and keys, and the clipboard.</summary>
[ShortForm(nameof(OnFinish))]
public class TextField : Widget, IInitializeDrag, IDrag, IUpdateSelected, IDeselect
{
    private const float FirstRepeat = 0.4f;
    private const float NextRepeat = 0.035f;

    /// <summary>Kept free at the end of the field, where the caret stands beside the last letter.</summary>
    private const float CaretRoom = 2;

    /// <summary>
    /// Within one update the keys are handled in this order. The letters act only together with
    /// Control, since Press has no other case for them.
    /// </summary>
    private static readonly Key[] EditingKeys =
        [Key.Left, Key.Right, Key.Up, Key.Down, Key.Home, Key.End, Key.Backspace, Key.Delete, Key.Enter, Key.A, Key.C, Key.X, Key.V];

    [Required]
    public Label? Label;

    public TextCursor? Cursor;

    /// <summary>Shown while nothing is written.</summary>
    public SceneObject? Placeholder;

    /// <summary>Shown around the field while it takes what is typed.</summary>
    public SceneObject? Frame;

    /// <summary>0 sets no limit.</summary>
    public int MostCharacters;

    /// <summary>Whether Enter begins a new line instead of ending the input.</summary>
    public bool HasLines;

    public Operation? OnChange;

    /// <summary>Called with the text when the player presses Enter or turns to something else.</summary>
    public Operation? OnFinish;

    private string _text = "";
    /// <summary>
    /// The caret is the end that moves, the anchor the end that stays; the anchor may lie on either
    /// side.
    /// </summary>
    private int _caret;
    private int _anchor;
    /// <summary>
    /// The editing key that went down last. Only this one repeats, so pressing a second key ends
    /// the repeating of the first.
    /// </summary>
    private Key _heldKey;
    private double _nextRepeat;

    /// <summary>
    /// A Widget would otherwise scale the whole field, text included, under the mouse and while
    /// pressed.
    /// </summary>
    public TextField() => GivesWay = false;

    /// <summary>The field that takes what is typed now; keys mean nothing else meanwhile.</summary>
    public static TextField? Current => EventSystem.Current?.Selected?.Get<TextField>();

    public Listeners<string> Changed { get; } = new();

    public Listeners<string> Finished { get; } = new();

    /// <summary>Lets through, mends or refuses (by answering the old one) each new text.</summary>
    public Func<string, string>? Filter { get; set; }

    public string Text
    {
        get => _text;
        // Takes the same way as typing, so Filter runs and listeners hear of a change. The caret
        // goes to the end; null is not allowed.
        set => SetText(value, value.Length, value.Length);
    }

    private bool IsWriting => EventSystem.Current?.Selected == SceneObject;

    private static bool ExtendsSelection => Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift);

    /// <summary>
    /// The same two indexes in rising order, as slicing and replacing need them: caret 2 and anchor
    /// 5 give 2 to 5.
    /// </summary>
    private (int Start, int End) Selected => (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));

    public void SelectAll()
    {
        (_anchor, _caret) = (0, _text.Length);
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        // Comes first because it selects this object, on which IsWriting and so the caret and
        // frame shown below depend.
        base.OnPointerDown(pointer);
        if (!CanBeUsed || Label is null)
        {
            return;
        }

        _caret = Label.FindCharacter(pointer.Position);
        // With Shift the old anchor stays, so the click extends the selection up to the pointer.
        _anchor = ExtendsSelection ? _anchor : _caret;
        if (pointer.ClickCount > 1)
        {
            SelectAll();
        }

        Show();
    }

    public void OnInitializeDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnDrag(PointerEvent pointer)
    {
        if (CanBeUsed && Label is not null)
        {
            // Only the caret follows; the anchor stays where the press put it, and the selection
            // spans the way between.
            _caret = Label.FindCharacter(pointer.Position);
            Show();
        }
    }

    public override void OnSelect() => Show();

    public void OnDeselect()
    {
        // Nothing remains selected when the field is left. The finish is reported even if the text
        // did not change.
        _anchor = _caret;
        Show();
        Finish();
    }

    public bool OnUpdateSelected()
    {
        if (!CanBeUsed)
        {
            return false;
        }

        if (Input.TypedText.Length > 0)
        {
            Insert(Input.TypedText);
        }

        foreach (var key in EditingKeys)
        {
            if (Repeats(key))
            {
                Press(key);
            }
        }

        ShowCaret();
        return true;
    }

    public override void CheckContent(Action<string, string> report)
    {
        CheckOperation(OnChange, nameof(OnChange), report);
        CheckOperation(OnFinish, nameof(OnFinish), report);
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        if (Label is not null)
        {
            Label.ReadsMarks = false;
            // What the label already says becomes the starting text, without passing Filter or
            // reporting a change.
            _text = Label.Text;
        }

        Cursor?.Label = Label;
        Show();
    }

    private void Press(Key key)
    {
        var isCommand = Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl);
        var (start, end) = Selected;
        switch (key)
        {
            case Key.Left or Key.Right or Key.Up or Key.Down or Key.Home or Key.End:
                MoveCaret(key, isCommand);
                break;
            case Key.Backspace:
                // A selection is removed as a whole. Otherwise Step finds the start:
                // Control+Backspace at the end of "one two" steps from 7 to 4 and leaves "one ".
                // At 0 nothing changes, so nothing is reported.
                Replace(start == end ? Step(start, -1, isCommand) : start, end, "");
                break;
            case Key.Delete:
                Replace(start, start == end ? Step(end, 1, isCommand) : end, "");
                break;
            case Key.Enter when HasLines:
                Insert("\n");
                break;
            case Key.Enter:
                EventSystem.Current?.Select(null);
                break;
            case Key.A when isCommand:
                SelectAll();
                break;
            // With nothing selected the clipboard keeps what it has.
            case Key.C or Key.X when isCommand && end > start:
                Clipboard.Text = _text[start..end];
                if (key == Key.X)
                {
                    Replace(start, end, "");
                }

                break;
            case Key.V when isCommand:
                Insert(Clipboard.Text);
                break;
        }
    }

    private void MoveCaret(Key key, bool isCommand)
    {
        var selects = ExtendsSelection;
        var (start, end) = Selected;
        // Left and Right mean directions on the screen, so they swap where the text runs from the
        // right: there Left goes onward in the string.
        var isOnward = key == Key.Right != (Label?.IsFromRight(_caret) == true);
        _caret = key switch
        {
            Key.Home => isCommand ? 0 : Label?.FindLineEnds(_caret).First ?? 0,
            Key.End => isCommand ? _text.Length : Label?.FindLineEnds(_caret).Last ?? _text.Length,
            Key.Up => Label?.FindCharacterBeside(_caret, -1) ?? _caret,
            Key.Down => Label?.FindCharacterBeside(_caret, 1) ?? _caret,
            _ when selects || start == end => Step(_caret, isOnward ? 1 : -1, isCommand),
            _ => isOnward ? end : start,
        };
        // Without Shift the anchor joins the caret, which ends the selection. Left or Right then
        // only goes to its edge: with 2 to 5 selected, Right gives 5 and Left 2.
        _anchor = selects ? _anchor : _caret;
        Show();
    }

    /// <summary>One letter further, however many characters it is made of, or one word.</summary>
    private int Step(int from, int direction, bool isWord)
    {
        // Steps go between the starts of text elements, so a letter made of several chars is never
        // split. By word, the loop runs on until a non-space follows a space or an end is reached:
        // in "one two" from 0 it stops at 4.
        var starts = StringInfo.ParseCombiningCharacters(_text);
        var next = from;
        do
        {
            next = direction > 0
                ? starts.FirstOrDefault(start => start > next, _text.Length)
                : starts.LastOrDefault(start => start < next, 0);
        }
        while (isWord && next > 0 && next < _text.Length && (char.IsWhiteSpace(_text[next]) || !char.IsWhiteSpace(_text[next - 1])));
        return next;
    }

    private void Insert(string text)
    {
        var (start, end) = Selected;
        text = HasLines ? text.ReplaceLineEndings("\n") : text.ReplaceLineEndings(" ");
        if (MostCharacters > 0 && _text.Length - (end - start) + text.Length > MostCharacters)
        {
            // The selected characters are about to go, so they count as room: limit 5, length 4
            // and one selected leave 2, and "abc" becomes "ab". The cut falls on the start of a
            // text element, so a letter that fits only in part is dropped whole.
            var room = Math.Max(0, MostCharacters - _text.Length + end - start);
            text = text[..StringInfo.ParseCombiningCharacters(text).LastOrDefault(cut => cut <= room, 0)];
        }

        Replace(start, end, text);
    }

    private void Replace(int start, int end, string text) =>
        SetText(string.Concat(_text.AsSpan(0, start), text, _text.AsSpan(end)), start + text.Length, start + text.Length);

    private void SetText(string text, int caret, int anchor)
    {
        // Filter may shorten the text, hence the limits on caret and anchor below. State and label
        // are complete before listeners are called, so these can read Text or set it again.
        text = Filter?.Invoke(text) ?? text;
        (_caret, _anchor) = (Math.Min(caret, text.Length), Math.Min(anchor, text.Length));
        var isNew = text != _text;
        _text = text;
        Label?.Text = text;
        Show();
        if (isNew)
        {
            OnChange?.Call(this, text);
            Changed.Invoke(text, this);
        }
    }

    private void Finish()
    {
        OnFinish?.Call(this, _text);
        Finished.Invoke(_text, this);
    }

    private bool Repeats(Key key)
    {
        // Unscaled time keeps keys repeating at the same pace when game time is slowed. A key held
        // from 10.0 counts again from 10.4, then at most once per call and 0.035 later each time.
        var now = Clock.UnscaledTime;
        if (Input.WentDown(key))
        {
            (_heldKey, _nextRepeat) = (key, now + FirstRepeat);
            return true;
        }

        if (_heldKey != key || !Input.IsHeld(key) || now < _nextRepeat)
        {
            return false;
        }

        _nextRepeat = now + NextRepeat;
        return true;
    }

    private void Show()
    {
        Placeholder?.ActiveSelf = _text.Length == 0;
        Frame?.ActiveSelf = IsWriting;
        ShowCaret();
        // Scrolling needs a label whose parent is a rectangle, which serves as the window the text
        // moves behind.
        if (Label is not { Rectangle: { Parent: RectTransform window } text })
        {
            return;
        }

        // A text longer or higher than the field moves so that the caret stays in sight.
        var gap = Label.FindGap(_caret);
        if (Label.Wraps)
        {
            // How far the caret sticks out over the upper or under the lower edge; negative means
            // inside. At Y 30, 8 too high gives 22, and Y never falls below 0.
            var (above, below) = (gap.Top + text.LocalPosition.Y - window.Rect.YMax, window.Rect.YMin - gap.Bottom - text.LocalPosition.Y);
            text.SeenPosition = text.SeenPosition with { Y = MathF.Max(0, text.SeenPosition.Y + (above > 0 ? -above : MathF.Max(0, below))) };
        }
        else
        {
            var caret = gap.X + text.LocalPosition.X - window.Rect.XMin;
            // In a window 100 wide a caret at 130 gives a shift of -32, which puts it at 98 with
            // its room beside it.
            var shift = caret < 0 ? -caret : caret > window.Size.X - CaretRoom ? window.Size.X - CaretRoom - caret : 0;
            var place = text.SeenPosition.X + shift;

            // Nothing that has room stays hidden before the caret, as when a long text was written anew.
            var hidden = MathF.Max(0, Label.NaturalSize(0) + CaretRoom - window.Size.X);
            // With a natural width of 150 in that window, 52 is hidden, so X stays between -52 and
            // 0. Text that begins right moves the other way, up to 52, and may go to -2 so that
            // the caret fits at the right edge.
            text.SeenPosition = text.SeenPosition with { X = text.BeginsRight ? Math.Clamp(place, -CaretRoom, hidden) : Math.Clamp(place, -hidden, 0) };
        }
    }

    private void ShowCaret()
    {
        if (Cursor is null)
        {
            return;
        }

        Cursor.Selected = Selected;
        // At -1 the cursor draws neither the caret nor the selection.
        Cursor.Caret = IsWriting ? _caret : -1;
    }
}
