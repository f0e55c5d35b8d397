namespace Bramblemane.Game;

/// <summary>Names a parameter of one sound.</summary>
public sealed class SoundLocalParameterHandle : DataAsset
{
    [Required]
    public SoundEventHandle EventHandle = null!;

    [Required]
    public string ParameterName = "";
}
