namespace Bramblemane.Game;

/// <summary>Keeps a copy of a button or toggle over its source; pressing the copy does what pressing the source does.</summary>
[OnRectangle]
public sealed class UIButtonOrToggleCopier : Component
{
    private SceneObject? _originalObj;

    public SceneObject Obj { get; private set; } = null!;

    /// <summary>False when there is nothing to press in <paramref name="copyItem"/>.</summary>
    public bool CopyFrom(SceneObject copyItem, bool removeListeners, Action onClick)
    {
        _originalObj = copyItem;
        Obj = Template.Copy(copyItem, Transform);
        Obj.Name = copyItem.Name;
        if (Obj.Transform is RectTransform copy)
        {
            copy.AnchorMin = copy.AnchorMax = new Vector2(0.5f);
            copy.Size = ((RectTransform)copyItem.Transform).Size;
        }

        Follow();
        if (Obj.GetInChildren<Button>(inactiveToo: true) is { } button)
        {
            var source = removeListeners ? null : copyItem.GetInChildren<Button>(inactiveToo: true);
            (button.Interactable, button.OnClick) = (true, null);
            button.Clicked.Clear();
            button.Clicked.Add(_ => source.OrNone()?.Click());
            button.Clicked.Add(_ => onClick());
            return true;
        }

        if (Obj.GetInChildren<Toggle>(inactiveToo: true) is { } toggle)
        {
            var source = removeListeners ? null : copyItem.GetInChildren<Toggle>(inactiveToo: true);
            (toggle.Interactable, toggle.OnChange, toggle.Group) = (true, null, null);
            toggle.SetQuietly(false);
            toggle.Changed.Clear();
            toggle.Changed.Add(isOn => source.OrNone()?.Report(isOn));
            toggle.Changed.Add(_ => onClick());
            return true;
        }

        Log.OW(copyItem, "Target SceneObject does not have a Button or Toggle component.");
        return false;
    }

    /// <summary>The copy of a button of a hidden HUD would stay hidden.</summary>
    public void TrySetShowing()
    {
        Obj.Get<HUDComponent>()?.ForceShow(instantTransition: true);
        Follow();
    }

    public void TrySetFlashingButton() => Obj.GetInChildren<UIStandardButton>(inactiveToo: true)?.Flashing = true;

    protected override void OnLateStep() => Follow();

    /// <summary>An element of a hidden HUD stands beside the screen; its copy goes where it would be seen.</summary>
    private void Follow()
    {
        if (_originalObj.OrNone() is { } source)
        {
            Obj.Transform.Position = source.Get<HUDComponent>()?.VisiblePosition ?? source.Transform.Position;
        }
    }
}
