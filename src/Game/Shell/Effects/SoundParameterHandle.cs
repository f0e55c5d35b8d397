namespace Bramblemane.Game;

/// <summary>Names a parameter that all sounds share.</summary>
public sealed class SoundParameterHandle : DataAsset
{
    [Required]
    public string ParameterName = "";
}
