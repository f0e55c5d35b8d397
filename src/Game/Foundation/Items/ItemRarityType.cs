/*
 * Grades rarity; an unset field reads Undefined, though items start Common.
 */
namespace Bramblemane.Game;

public enum ItemRarityType
{
    Undefined,
    Common,
    Uncommon,
    Rare,
    SuperRare,
}
