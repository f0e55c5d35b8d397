/*
 * Extends the customizer for horses; SetItem leaves the horse unchanged.
 */
namespace Bramblemane.Game;

/// <summary>Dresses a horse.</summary>
public sealed class HorseCustomization : CustomizerBehaviour
{
    public void SetItem(AssetDBEntryAsset asset, Tag category)
    {
    }
}
