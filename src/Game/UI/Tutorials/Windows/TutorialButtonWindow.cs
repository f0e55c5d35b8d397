namespace Bramblemane.Game;

/// <summary>Dims the screen around a live copy of one control, and closes when that is pressed or by the back key.</summary>
public sealed class TutorialButtonWindow : Window
{
    [Authored]
    [Required]
    private Label _text = null!;

    [Authored]
    [Required]
    private UIButtonOrToggleCopier _elementCopier = null!;

    [Authored]
    [Required]
    private UIButtonOrToggleCopier _wayOutCopier = null!;

    public string Text
    {
        set => _text.ShowText(value);
    }

    /// <summary>The copy.</summary>
    public SceneObject Obj => _elementCopier.Obj;

    public override void Initialize() => CanCloseWithBackButton = true;

    public void CopyFrom(SceneObject copyItem, bool removeListeners)
    {
        if (!_elementCopier.CopyFrom(copyItem, removeListeners, Close))
        {
            Close();
        }
    }

    /// <summary>Leaves a second button in reach, with which the player may turn the first one down; answers its copy.</summary>
    public Button ShowWayOut(SceneObject button)
    {
        _wayOutCopier.CopyFrom(button, removeListeners: false, Close);
        return _wayOutCopier.Obj.Require<Button>();
    }

    public void TrySetShowing() => _elementCopier.TrySetShowing();

    public void TrySetFlashingButton() => _elementCopier.TrySetFlashingButton();
}
