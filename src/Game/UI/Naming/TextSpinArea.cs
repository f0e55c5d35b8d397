/*
 * Keeps its position as a length: entry i lies at i times RowHeight, _offset is what is shown and
 * _offsetTarget where the drum is heading. Texts, ByIndex and ByRandomIndex only note a change in
 * _needRebuild, which OnStep carries out once the drum has a size. After that OnStep lets the
 * inertia push the target and draws the offset after it. Drags move the offset itself, wheel and
 * clicks the target. UpdateRows refills the same few labels around the offset.
 */
namespace Bramblemane.Game;

/// <summary>A drum of texts that the player turns with a finger, the wheel or a click on a row, like the reels of a slot machine.</summary>
[OnRectangle]
public sealed class TextSpinArea : Component, IInitializeDrag, IBeginDrag, IDrag, IEndDrag, IScroll, IPointerClick
{
    /// <summary>A finger that has not moved for so long does not throw the drum.</summary>
    private const int StepsToRest = 3;

    /// <summary>
    /// There is no 0, as the drum would then start on its target and not roll.
    /// </summary>
    private static readonly int[] AnimationOffsetIndexes = [-3, -2, -1, 1, 2, 3];

    private readonly List<Label> _rows = [];

    [Required]
    [Authored]
    private RectTransform _content = null!;

    /// <summary>Its height is that of every row.</summary>
    [Required]
    [Authored]
    private Label _template = null!;

    /// <summary>Whether it is endless.</summary>
    [Authored]
    private bool _wrapSpinners = true;

    /// <summary>What is left of the speed after each step.</summary>
    [Authored]
    private float _multiplierIntertia = 0.8f;

    /// <summary>The share of the remaining way that is made in each step.</summary>
    [Authored]
    private float _multiplierSlowdown = 0.2f;

    [Authored]
    private SoundEvent? _slideUpHandle;

    [Authored]
    private SoundEvent? _slideDownHandle;

    private RebuildData? _needRebuild;
    private IReadOnlyList<string> _data = [];
    private float _offset;
    private float _offsetTarget;
    private float _inertia;
    private float _turned;
    private int _previousIndex;
    private long _lastDragStep;
    private bool _dragging;
    private bool _newPosition;

    /// <summary>It came to rest on an entry, or was moved to one.</summary>
    public event Action? OnSelected;

    /// <summary>Shown from the next step on.</summary>
    public IReadOnlyList<string> Texts
    {
        get => _needRebuild?.Data ?? _data;
        // Keeps an index that is still pending, so texts and index can be set in either order;
        // with none pending the drum goes to entry 0.
        set => _needRebuild = (_needRebuild ?? new RebuildData(null, 0, false)) with { Data = value };
    }

    public int ByIndex
    {
        // Goes by the target, so a rolling drum already names the entry it is heading for. With
        // rows of 20 and a target of 58, 2.9 rounds to 3, which among 3 texts wraps to 0.
        get => Wrap(_needRebuild?.Index ?? (int)MathF.Round(_offsetTarget / RowHeight), Texts.Count);
        set => _needRebuild = new RebuildData(_needRebuild?.Data, value, IsAnimated: false);
    }

    public string Current => Texts.ElementAtOrDefault(ByIndex) ?? "";

    private float RowHeight => _template.Rectangle.Size.Y;

    /// <summary>
    /// The remainder takes the sign of the value, hence the second step: Wrap(-1, 5) gives -1 + 5 =
    /// 4. A max of 0 would divide by zero, so the value is returned as it is.
    /// </summary>
    public static int Wrap(int value, int max) => max == 0 ? value : ((value % max) + max) % max;

    /// <summary>Chooses any entry; animated, the drum rolls there.</summary>
    public void ByRandomIndex(bool animate)
    {
        if (Texts.Count > 0)
        {
            _needRebuild = new RebuildData(_needRebuild?.Data, Chance.Source.Next(Texts.Count), animate);
        }
    }

    public void DispatchUpdateEvent() => OnSelected?.Invoke();

    public void OnInitializeDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnBeginDrag(PointerEvent pointer)
    {
    }

    public void OnDrag(PointerEvent pointer)
    {
        _dragging = _newPosition = true;
        _offset += pointer.Delta.Y;
        UpdateRows(playsSound: true);
        // Taken after UpdateRows, which holds the offset within the ends.
        _offsetTarget = _offset;
        _inertia = pointer.Delta.Y;
        _lastDragStep = Clock.Step;
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        _dragging = false;
        // After a last move in step 100, letting go in step 103 still throws the drum, in step 104
        // no longer.
        _inertia = Clock.Step - _lastDragStep <= StepsToRest ? _inertia : 0;
        _offsetTarget = NearestRow(_offset);
        // Only the direction counts here: a neighbour of the previous row picks the sound.
        PlaySlideAudio(_previousIndex + (_inertia < 0 ? -1 : 1));
    }

    /// <summary>A row for a whole notch, however many small parts a touchpad makes of it.</summary>
    public void OnScroll(PointerEvent pointer)
    {
        // Three deltas of -0.4 add up to 1.2, which turns one row and leaves 0.2 for the next.
        _turned -= pointer.ScrollDelta.Y;
        if (MathF.Truncate(_turned) is var rows and not 0)
        {
            _turned -= rows;
            TurnBy(rows);
        }
    }

    /// <summary>A hand that shook a little has still clicked.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        // With rows of 40, a click 85 below the content's position gives 2.1, so the drum turns 2
        // rows on.
        var rows = MathF.Round((_content.Position.Y - pointer.Position.Y) / RowHeight);
        if (rows != 0 && MathF.Abs(pointer.Position.Y - pointer.PressPosition.Y) < RowHeight / 8)
        {
            TurnBy(rows);
        }
    }

    protected override void OnWake() => _template.SceneObject.ActiveSelf = false;

    protected override void OnStep()
    {
        if (_needRebuild is { } change)
        {
            // Until the rows can be built the change stays pending and is tried again in the next
            // step.
            if (!BuildRows())
            {
                return;
            }

            _needRebuild = null;
            _data = change.Data ?? _data;
            MoveToIndex(change.Index, change.IsAnimated);
        }

        if (_dragging || _data.Count == 0)
        {
            return;
        }

        if (MathF.Abs(_inertia) > 1)
        {
            // By default a throw of 10 pushes the target by 10, 8, 6.4 and so on; at 1 or less it
            // snaps to a row.
            _offsetTarget = WithinEnds(_offsetTarget + _inertia);
            _inertia *= _multiplierIntertia;
        }
        else
        {
            _offsetTarget = NearestRow(_offsetTarget);
        }

        if (MathF.Abs(_offsetTarget - _offset) > 1)
        {
            // By default a way of 100 shrinks to 80, then 64. The clamp keeps a step from
            // overshooting.
            _offset += (_offsetTarget - _offset) * Math.Clamp(_multiplierSlowdown, 0, 1);
            UpdateRows(playsSound: false);
        }
        else if (_newPosition)
        {
            // Drags and TurnBy set the flag; clearing it makes their rest count once.
            _newPosition = false;
            _offset = _offsetTarget;
            UpdateRows(playsSound: false);
            DispatchUpdateEvent();
        }
    }

    private void TurnBy(float rows)
    {
        _inertia = 0;
        _newPosition = true;
        // Starts from the target, not the shown offset, so that quick notches add up.
        _offsetTarget = NearestRow(_offsetTarget + (rows * RowHeight));
        PlaySlideAudio(_previousIndex + (int)rows);
    }

    private float NearestRow(float offset) => WithinEnds(RowHeight * MathF.Round(offset / RowHeight));

    /// <summary>
    /// An endless drum has no limits, as Wrap finds the entry. Otherwise 5 texts in rows of 40
    /// allow 0 to 160.
    /// </summary>
    private float WithinEnds(float offset) => _wrapSpinners ? offset : Math.Clamp(offset, 0, RowHeight * Math.Max(0, _data.Count - 1));

    /// <summary>False while the drum has no size yet.</summary>
    private bool BuildRows()
    {
        if (_rows.Count > 0)
        {
            return true;
        }

        var height = _content.Size.Y;
        if (height < 0.1f)
        {
            return false;
        }

        // A height of 100 with rows of 40 gives 1.25, rounded up to 2, so 5 rows: a middle one and
        // two on either side.
        var half = (int)MathF.Ceiling(height * 0.5f / RowHeight);
        for (var row = 0; row < (2 * half) + 1; row++)
        {
            var made = Template.Copy(_template.SceneObject, _template.Transform.Parent).Require<Label>();
            made.SceneObject.ActiveSelf = true;
            _rows.Add(made);
        }

        return true;
    }

    private void MoveToIndex(int index, bool isAnimated)
    {
        _inertia = 0;
        _offsetTarget = RowHeight * index;
        // Starts at most three rows from the target, so the roll is short whichever entry was
        // chosen.
        _offset = isAnimated ? RowHeight * (index + AnimationOffsetIndexes.GetRandomElement()) : _offsetTarget;
        UpdateRows(playsSound: false);
        if (!isAnimated)
        {
            DispatchUpdateEvent();
        }
    }

    private void UpdateRows(bool playsSound)
    {
        if (_data.Count == 0)
        {
            return;
        }

        _offset = WithinEnds(_offset);
        var index = (int)MathF.Floor(_offset / RowHeight);
        if (index != _previousIndex)
        {
            if (playsSound)
            {
                // Played before _previousIndex changes, because the sound is chosen by comparing
                // with it.
                PlaySlideAudio(index);
            }

            _previousIndex = index;
        }

        // An offset of 90 with rows of 40 gives index 2 and rest 10: entry 2 sits at 10, entry 3
        // at -30. Rounding down keeps the rest positive below zero too: -10 gives index -1 and
        // rest 30.
        var rest = _offset - (RowHeight * index);
        for (var row = 0; row < _rows.Count; row++)
        {
            var steps = row - (_rows.Count / 2);
            var entry = index + steps;
            // Rows beyond the ends stay empty unless the drum is endless.
            _rows[row].Text = _wrapSpinners ? _data[Wrap(entry, _data.Count)] : _data.ElementAtOrDefault(entry) ?? "";
            _rows[row].Transform.LocalPosition = _rows[row].Transform.LocalPosition with { Y = rest - (RowHeight * steps) };
        }
    }

    private void PlaySlideAudio(int index)
    {
        if ((index > _previousIndex ? _slideDownHandle : _slideUpHandle) is { } sound)
        {
            Sounds.PlayOnce(sound.Path);
        }
    }

    /// <summary>
    /// Null data means that the present texts stay.
    /// </summary>
    private sealed record RebuildData(IReadOnlyList<string>? Data, int Index, bool IsAnimated);
}
