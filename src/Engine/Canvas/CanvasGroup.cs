namespace Bramblemane.Engine;

/// <summary>Fades, locks or opens to the world behind it everything below one rectangle.</summary>
[OnRectangle]
public sealed class CanvasGroup : Component
{
    public float Alpha = 1;

    /// <summary>When false, the widgets below cannot be used.</summary>
    public bool Interactable = true;

    /// <summary>When false, the pointer finds nothing below and reaches what lies behind.</summary>
    public bool BlocksRaycasts = true;

    public bool IgnoresParentGroups;

    protected internal override void OnEnable() => ((RectTransform)Transform).Group = this;

    protected internal override void OnDisable() => ((RectTransform)Transform).Group = null;

    /// <summary>False when a group above has switched the widgets of this object off.</summary>
    internal static bool AllowsUse(Transform part)
    {
        for (var current = part; current is not null; current = current.Parent)
        {
            if ((current as RectTransform)?.Group is not { } group)
            {
                continue;
            }

            if (!group.Interactable)
            {
                return false;
            }

            if (group.IgnoresParentGroups)
            {
                return true;
            }
        }

        return true;
    }
}
