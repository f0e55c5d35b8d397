/*
 * Announces decorating, grid selection and animal resets at the homestead through one EventManager
 * channel per record struct.
 */
namespace Bramblemane.Game;

/// <summary>The player's own place.</summary>
public static class Homestead
{
    public record struct Decorated(GridObject GridObject, string GridId, Decorated.Action DecorationAction)
    {
        public enum Action
        {
            Placed,
            Removed,
            Rotated,
            Moved,
            Lifted,
        }

        /// <summary>
        /// Filled once at construction; a with-copy that swaps GridObject keeps the earlier item.
        /// </summary>
        public AssetDBEntryAsset? Item { get; set; } = GridObject.AssetData;
    }

    public record struct ToggleDecorate(bool IsDecorating);

    public record struct GridSelected(Grid? Grid);

    public record struct ResetHomesteadAnimals(bool SetActive);
}
