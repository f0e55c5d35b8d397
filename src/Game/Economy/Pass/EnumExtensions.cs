namespace Bramblemane.Game;

/// <summary>Whether two sets of flags share one, where <see cref="Enum.HasFlag"/> asks for all.</summary>
public static class EnumExtensions
{
    public static bool ContainsFlag(this APLevelState state, APLevelState flags) => (state & flags) != 0;

    public static bool ContainsFlag(this IAPSpecialOfferState state, IAPSpecialOfferState flags) => (state & flags) != 0;
}
