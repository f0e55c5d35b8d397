/*
 * Keeps one tooltip for a whole list and moves it from element to element. Initialize makes it and
 * gives each new element a click that leads to ToggleTooltip, which closes whatever is open and
 * then opens the tooltip at the clicked element, unless it was open there already. With the
 * overlay, the tooltip and a copy of the element lie on a dark sheet, and a click on that sheet
 * closes them too.
 */
namespace Bramblemane.Game;

/// <summary>Lets the elements of a list explain themselves when they are clicked, all in the same tooltip.</summary>
[OnRectangle]
public sealed class TooltipHandler : Component
{
    private static readonly Rgba OverlayColor = Rgba.Black with { A = 220 / 256f };

    /// <summary>Its direct children are the elements.</summary>
    [Required]
    [Authored]
    private Transform _content = null!;

    [Required]
    [Authored]
    private Template _tooltipTemplate = null!;

    /// <summary>Darkens everything in this rectangle but the element.</summary>
    [Authored]
    private bool _useOverlay;

    [Authored]
    private bool _flipWhenCloseToEdge;

    /// <summary>
    /// Elements that already have their click; a repeated Initialize would otherwise add a second,
    /// and one click would open and close at once.
    /// </summary>
    private readonly HashSet<ITooltipElement> _wired = [];
    private Tooltip? _tooltip;
    private ITooltipElement? _currentElement;
    private RectTransform? _overlay;
    private SceneObject? _clone;

    private bool IsOutsideFirstEdge => ((RectTransform)Transform).DistanceFromStart((RectTransform)_tooltip!.Transform) <= 0;

    /// <summary>Call it whenever the list has been filled.</summary>
    public void Initialize()
    {
        TryHideTooltip();
        // Without the overlay the tooltip is a child of the list and may have been destroyed along
        // with the cells, so each call makes a new one.
        _tooltip.OrNone()?.SceneObject.Destroy();
        _tooltip = _tooltipTemplate.Instantiate(_useOverlay ? GetOverlay() : _content).Require<Tooltip>();
        _tooltip.Hide();
        foreach (var child in _content.Children.OfType<RectTransform>())
        {
            if (child.SceneObject.Get<ITooltipElement>() is { } element && _wired.Add(element))
            {
                (child.SceneObject.Get<Button>() ?? child.SceneObject.Add<Button>()).Clicked.Add(_ => ToggleTooltip(child, element));
            }
        }
    }

    public void ToggleTooltip(RectTransform attachTo, ITooltipElement element)
    {
        // Must be read before hiding, which clears _currentElement.
        var wasShown = element == _currentElement;
        TryHideTooltip();
        if (wasShown || _tooltip.OrNone() is not { } tooltip)
        {
            return;
        }

        if (_useOverlay)
        {
            AddOverlay(attachTo);
        }

        // SetDirection measures from this position, so it has to be set first.
        tooltip.Transform.Position = attachTo.ToWorld(new Vector3(attachTo.Start, attachTo.Rect.YMax, 0));
        if (_flipWhenCloseToEdge)
        {
            SetDirection(tooltip);
        }

        tooltip.Show(element.GetHeader(), element.GetBody());
        _currentElement = element;
    }

    public void TryHideTooltip()
    {
        _clone.OrNone()?.Destroy();
        _overlay?.SceneObject.ActiveSelf = false;
        _tooltip.OrNone()?.Hide();
        (_clone, _currentElement) = (null, null);
    }

    protected override void OnDestroy()
    {
        _tooltip.OrNone()?.SceneObject.Destroy();
        _overlay?.SceneObject.OrNone()?.Destroy();
    }

    /// <summary>
    /// Both cases need a call, because the tooltip keeps the direction it had at the last element.
    /// </summary>
    private void SetDirection(Tooltip tooltip)
    {
        if (IsOutsideFirstEdge)
        {
            tooltip.FlipLeft();
        }
        else
        {
            tooltip.FlipRight();
        }
    }

    private void AddOverlay(RectTransform element)
    {
        var overlay = GetOverlay();
        // The copy must be there before Tooltip.Show, which makes the tooltip the last sibling and
        // so puts it over the copy.
        _clone = Template.Copy(element.SceneObject, overlay, keepWorld: true);
        _clone.Get<Button>()?.Enabled = false;
        overlay.SceneObject.ActiveSelf = true;
    }

    /// <summary>
    /// Made at the first call and then kept, switched off until AddOverlay needs it.
    /// </summary>
    private RectTransform GetOverlay()
    {
        if (_overlay is not null)
        {
            return _overlay;
        }

        _overlay = RectTransform.Create("Tooltip Overlay", Transform);
        _overlay.SceneObject.ActiveSelf = false;
        _overlay.Fill();
        _overlay.SceneObject.Add<Image>().Color = OverlayColor;
        var button = _overlay.SceneObject.Add<Button>();
        button.GivesWay = false;
        button.Clicked.Add(_ => TryHideTooltip());
        return _overlay;
    }
}
