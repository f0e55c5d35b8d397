/*
 * Names the single bits of an int from B00 to B30, so that flags can be combined: B00 | B03 is 1 +
 * 8 = 9. The sign bit, 1 << 31, has no name.
 */
namespace Bramblemane.Game;

/// <summary>The flags of a <see cref="StorageParameterBitmask"/>.</summary>
[Flags]
public enum BitFields
{
    B00 = 1 << 0,
    B01 = 1 << 1,
    B02 = 1 << 2,
    B03 = 1 << 3,
    B04 = 1 << 4,
    B05 = 1 << 5,
    B06 = 1 << 6,
    B07 = 1 << 7,
    B08 = 1 << 8,
    B09 = 1 << 9,
    B10 = 1 << 10,
    B11 = 1 << 11,
    B12 = 1 << 12,
    B13 = 1 << 13,
    B14 = 1 << 14,
    B15 = 1 << 15,
    B16 = 1 << 16,
    B17 = 1 << 17,
    B18 = 1 << 18,
    B19 = 1 << 19,
    B20 = 1 << 20,
    B21 = 1 << 21,
    B22 = 1 << 22,
    B23 = 1 << 23,
    B24 = 1 << 24,
    B25 = 1 << 25,
    B26 = 1 << 26,
    B27 = 1 << 27,
    B28 = 1 << 28,
    B29 = 1 << 29,
    B30 = 1 << 30,
}
