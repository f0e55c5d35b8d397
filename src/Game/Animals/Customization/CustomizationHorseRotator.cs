/*
 * Turns a shown horse so that the side wearing an item faces the viewer. The setters map an
 * asset's categories or a single tag through SideOf to a side, and GetRotationByEnum turns that
 * side into a yaw. With smoothing, the yaw becomes _targetRotation, which OnStep approaches step
 * by step; without it, the rotation is set at once. A drag drops the target, so the turn stops
 * where it is.
 */
namespace Bramblemane.Game;

/// <summary>Turns the horse of a preview to the side on which an accessory is worn, until the player drags it elsewhere.</summary>
[OnRectangle]
public sealed class CustomizationHorseRotator : Component, IDrag
{
    public float LeftRotationYEuler;
    public Tag[] LeftSideTags = [];
    public float RightRotationYEuler = -145;
    public Tag[] RightSideTags = [];
    public float FrontRotationYEuler = -44;
    public Tag[] FrontSideTags = [];
    public float RotationSmoothing = 3;

    /// <summary>Null while it does not turn.</summary>
    private Quaternion? _targetRotation;

    public enum SideOfHorseToShow
    {
        Left,
        Front,
        Right,
        Remain,
    }

    public Transform? DisplayTransform { get; set; }

    /// <summary>
    /// An asset without the component, or with no matching category, gives Remain: a running turn
    /// stops at the present rotation.
    /// </summary>
    public void SetRotationByCustomizationAsset(AssetDBEntryAsset asset, bool smoothing) =>
        SetRotationByEnum(SideOf(asset.GetComponent<AssetDBHorseCustomizationComponent>()?.Categories ?? []), smoothing);

    public void SetRotationByTag(Tag category, bool smoothing)
    {
        // Unlike the asset variant, a tag that belongs to no side leaves a running turn alone.
        if (SideOf([category]) is not SideOfHorseToShow.Remain and var side)
        {
            SetRotationByEnum(side, smoothing);
        }
    }

    public void SetRotationByEnum(SideOfHorseToShow horseSideToShow, bool smoothing)
    {
        // An immediate change also drops the old target, or OnStep would go on pulling the horse
        // away.
        _targetRotation = smoothing ? GetRotationByEnum(horseSideToShow) : null;
        if (!smoothing)
        {
            DisplayTransform?.Rotation = GetRotationByEnum(horseSideToShow);
        }
    }

    public Quaternion GetRotationByEnum(SideOfHorseToShow horseSideToShow) => horseSideToShow switch
    {
        SideOfHorseToShow.Left => Turn.Yaw(LeftRotationYEuler),
        SideOfHorseToShow.Front => Turn.Yaw(FrontRotationYEuler),
        SideOfHorseToShow.Right => Turn.Yaw(RightRotationYEuler),
        _ => DisplayTransform?.Rotation ?? Quaternion.Identity,
    };

    public void OnDrag(PointerEvent pointer) => _targetRotation = null;

    protected override void OnStep()
    {
        if (DisplayTransform is not { } display || _targetRotation is not { } target)
        {
            return;
        }

        // The share is capped at 1 so that a long frame cannot overshoot: at smoothing 3, a step
        // of 0.1 s covers 0.3 of what is left.
        display.Rotation = Quaternion.Lerp(display.Rotation, target, MathF.Min(1, Clock.Delta * RotationSmoothing));
        // A quaternion and its negative are the same rotation, hence the absolute value.
        if (MathF.Abs(Quaternion.Dot(display.Rotation, target)) >= 1)
        {
            _targetRotation = null;
        }
    }

    /// <summary>
    /// The first match wins, so an item with both a left and a right tag shows the left side.
    /// </summary>
    private SideOfHorseToShow SideOf(IReadOnlyList<Tag> categories) =>
        categories.Any(LeftSideTags.Contains) ? SideOfHorseToShow.Left
        : categories.Any(FrontSideTags.Contains) ? SideOfHorseToShow.Front
        : categories.Any(RightSideTags.Contains) ? SideOfHorseToShow.Right
        : SideOfHorseToShow.Remain;
}
