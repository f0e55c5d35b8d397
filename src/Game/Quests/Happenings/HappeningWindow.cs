/*
 * Fills the labels and the picture from an info asset in Setup, while the base class keeps the
 * countdown.
 */
namespace Bramblemane.Game;

/// <summary>Tells of a happening that has no common goal.</summary>
public sealed class HappeningWindow : HappeningPopupWindow
{
    [Authored]
    [Required]
    private Label _header = null!;

    [Authored]
    [Required]
    private Label _body = null!;

    [Authored]
    [Required]
    private Transform _imageParent = null!;

    public void Setup(HappeningInfoAsset happeningInfo)
    {
        _header.Text = happeningInfo.Header;
        string[] paragraphs = [happeningInfo.Body1, happeningInfo.Body2, happeningInfo.Body3, happeningInfo.Body4];
        // Empty paragraphs are dropped first, so texts in Body1 and Body3 alone give two lines
        // without a gap.
        _body.ShowText(string.Join('\n', paragraphs.Where(text => text.Length > 0)));
        _imageParent.SceneObject.ActiveSelf = happeningInfo.ImageTemplate?.Instantiate(_imageParent) is not null;
    }
}
