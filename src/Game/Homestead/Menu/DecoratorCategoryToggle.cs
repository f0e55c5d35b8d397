/*
 * Ties one menu category to a Toggle and passes its changes on together with itself, so that one
 * handler can serve several buttons. Init must come before CategoryTag is read, since there is no
 * entry until then.
 */
namespace Bramblemane.Game;

/// <summary>One button in the bar of the decorator menu.</summary>
[OnRectangle]
public sealed class DecoratorCategoryToggle : Component
{
    [Sibling]
    private Toggle _toggle = null!;

    [Authored]
    [Required]
    private Image _icon = null!;

    public event Action<DecoratorCategoryToggle, bool>? OnToggled;

    public DecoratorAssetEntry AssetEntry { get; private set; } = null!;

    public Tag CategoryTag => AssetEntry.Tag;

    public void Init(DecoratorAssetEntry entry, ToggleGroup group, bool enabled)
    {
        (AssetEntry, SceneObject.Name, _icon.Sprite) = (entry, entry.Tag.FullPath, entry.Sprite);
        (_toggle.Group, _toggle.Interactable) = (group, enabled);
        Get<FindMeBehaviour>()?.Parameter = entry.Tag.FullPath;
        _toggle.SetQuietly(false);
    }

    public void ToggleOn() => _toggle.IsOn = true;

    public void ToggleOff() => _toggle.IsOn = false;

    /// <summary>
    /// OnToggled is looked up at each change, so handlers added after waking are called too.
    /// </summary>
    protected override void OnWake() => _toggle.Changed.Add(isOn => OnToggled?.Invoke(this, isOn));
}
