/*
 * Holds the texts, image and window for a happening, which points here through its optional
 * HappeningInfo.
 */
namespace Bramblemane.Game;

/// <summary>What the player is told about a happening.</summary>
public sealed class HappeningInfoAsset : DataAsset
{
    public Template? ImageTemplate;

    public WindowHandle? Window;

    [Authored]
    private LocalizationKey? _header;

    [Authored]
    private LocalizationKey? _body1;

    [Authored]
    private LocalizationKey? _body2;

    [Authored]
    private LocalizationKey? _body3;

    [Authored]
    private LocalizationKey? _body4;

    /// <summary>
    /// Looked up through the key at each read; without a key it gives an empty string, never a null
    /// key's failure.
    /// </summary>
    public string Header => _header?.Text ?? "";

    public string Body1 => _body1?.Text ?? "";

    public string Body2 => _body2?.Text ?? "";

    public string Body3 => _body3?.Text ?? "";

    public string Body4 => _body4?.Text ?? "";
}
