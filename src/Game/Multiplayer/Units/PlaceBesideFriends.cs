namespace Bramblemane.Game;

/// <summary>
/// Friends who travel together arrive on one spot, so the player and the horse are moved beside those who are there
/// already.
/// </summary>
internal static class PlaceBesideFriends
{
    /// <summary>Between the middles of two horses.</summary>
    private const float Spacing = 2.4f;
    private const int Directions = 8;

    /// <param name="friends">Where friends and their horses are.</param>
    /// <param name="firstDirection">Those who come at the same moment try different ones.</param>
    public static void Take(GameLevel level, IReadOnlyList<Vector3> friends, int firstDirection)
    {
        const int Rings = 4;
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

        for (var attempt = 0; attempt < Rings * Directions; attempt++)
        {
            var ahead = new Vector3(0, 0, Spacing * (1 + (attempt / Directions)));
            var shift = Vector3.Transform(ahead, Turn.Yaw((firstDirection + attempt) * 360f / Directions));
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
