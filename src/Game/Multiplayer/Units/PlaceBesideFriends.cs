namespace Bramblemane.Game;

/// <summary>
/// Friends who travel together arrive on one spot, so the player and the horse are moved beside those who are there
/// already.
/// </summary>
internal static class PlaceBesideFriends
{
    /// <summary>Between the middles of two horses.</summary>
    private const float Spacing = 3;

    /// <summary>Round the spot where all arrive, the nearest first, and no two closer together than horses may stand.</summary>
    private static readonly Vector3[] Shifts =
    [
        .. from right in Enumerable.Range(-4, 9)
        from ahead in Enumerable.Range(-4, 9)
        where (right, ahead) != (0, 0)
        orderby (right * right) + (ahead * ahead)
        select new Vector3(right, 0, ahead) * Spacing,
    ];

    /// <param name="friends">Where friends and their horses are.</param>
    /// <param name="turn">The player's place among the <paramref name="members"/>: no two who come at the same moment choose alike.</param>
    public static void Take(GameLevel level, IReadOnlyList<Vector3> friends, int turn, int members)
    {
        if (level.Player is not { } player)
        {
            return;
        }

        var horse = player.Horse.IsMounted ? null : level.ActiveHorse.OrNone();
        Vector3[] own = horse is null ? [player.Transform.Position] : [player.Transform.Position, horse.Transform.Position];
        if (Array.TrueForAll(own, place => IsFree(place, friends)))
        {
            return;
        }

        for (var choice = turn; choice < Shifts.Length; choice += members)
        {
            var shift = Shifts[choice];
            if (Array.TrueForAll(own, place => IsFree(place + shift, friends) && CanStand(place, place + shift)))
            {
                player.Controller.TeleportTo(own[0] + shift);
                horse?.Mover.TeleportTo(own[1] + shift, out _);
                level.Get<CameraManager>()?.ActiveVirtualCamera?.ForgetPrevious();
                return;
            }
        }
    }

    private static bool IsFree(Vector3 place, IReadOnlyList<Vector3> friends) =>
        friends.All(friend => (friend - place).Flattened().Length() > Spacing * 0.8f);

    private static bool CanStand(Vector3 from, Vector3 place)
    {
        const float UpOrDown = 1.5f;
        const float Aside = 0.3f;
        return Navigation.TryFindNearest(place, UpOrDown, out var ground, radius: 0.7f)
            && (ground - place).Flattened().Length() < Aside
            && Navigation.CanReach(from, ground);
    }
}
