namespace Bramblemane.Game;

/// <summary>
/// Friends are no obstacles, or one who rests in a gate would shut the others in. So whoever arrives, or is about to stop, looks for
/// room beside them.
/// </summary>
internal static class PlaceBesideFriends
{
    /// <summary>Between the middles of two horses. Two who come at the same moment both turn aside, and still see each other.</summary>
    private const float Spacing = 2.5f;

    /// <summary>As a multiple of that.</summary>
    private const float Near = 2.3f;

    /// <summary>All round, the nearest first.</summary>
    private static readonly Vector3[] Directions =
    [
        .. from right in Enumerable.Range(-4, 9)
        from ahead in Enumerable.Range(-4, 9)
        where (right, ahead) != (0, 0)
        orderby (right * right) + (ahead * ahead)
        select new Vector3(right, 0, ahead),
    ];

    /// <summary>Friends who travel together arrive on one spot, so the player and the animals are moved beside those who are there already.</summary>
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

        var (right, ahead) = (player.Transform.Right, player.Transform.Forward);
        var view = new ArrivalView(player.Transform);
        bool IsClear(Vector3 shift) => IsOpen(own[0], own[0] + shift) && view.IsClear(shift);
        var betterSide = IsClear(right * Spacing) ? 1 : -1;

        // Whoever stood behind the place would be hidden by the gate through which all came, and far from the others one looks lost. In one line
        // with a friend, one of them hides the other.
        Vector3[] shifts =
        [
            .. from direction in Directions
            let shift = ((right * direction.X) + (ahead * direction.Z)) * Spacing
            where Array.TrueForAll(own, place => CanStand(place, place + shift))
            orderby direction.Z < 0, direction.Length() > Near, direction.X == 0, !IsClear(shift),
                MathF.Abs(direction.Z), MathF.Abs(direction.X), -betterSide * direction.X
            select shift,
        ];
        for (var choice = turn; choice < shifts.Length; choice += members)
        {
            var shift = shifts[choice];
            if (Array.TrueForAll(own, place => IsFree(place + shift, friends)))
            {
                player.Controller.TeleportTo(own[0] + shift);
                horse?.Mover.TeleportTo(own[1] + shift, out _);
                level.ActiveCompanion.OrNone()?.CatchUp();
                level.Get<CameraManager>()?.ActiveVirtualCamera?.ForgetPrevious();
                return;
            }
        }
    }

    /// <summary>Where to stop for somebody who wants to get to a place: there, or a little before it when a friend is in the way.</summary>
    /// <param name="own">The player's others, who are not to be trodden on in the friend's stead.</param>
    public static Vector3 FindRoom(MoverBehaviour walker, Vector3 place, MoverBehaviour[] friends, MoverBehaviour[] own, float longestWay)
    {
        if (Array.TrueForAll(friends, friend => LeavesRoom(friend, walker, place)))
        {
            return place;
        }

        MoverBehaviour[] others = [.. friends, .. own];
        return Directions
            .Select(direction => place + direction)
            .OrderBy(spot => (2 * Vector3.Distance(spot, place)) + Vector3.Distance(spot, walker.Transform.Position))
            .Where(spot => Array.TrueForAll(others, other => LeavesRoom(other, walker, spot)) && walker.CanGetTo(spot, longestWay))
            .FirstOrDefault(place);
    }

    /// <summary>Counts where the other one is going to, or two who are called to the same place would meet there.</summary>
    public static bool LeavesRoom(MoverBehaviour other, MoverBehaviour walker, Vector3 place)
    {
        const float ElbowRoom = 0.3f;
        return (other.Destination - place).Flattened().Length() > ReachOf(other) + ElbowRoom + ReachOf(walker);
    }

    /// <summary>One stands in the other, as nobody does who only stands close beside a friend.</summary>
    public static bool IsInside(MoverBehaviour one, MoverBehaviour other)
    {
        var (length, width) = BodyOf(one);
        var (otherLength, otherWidth) = BodyOf(other);
        return ((float[])[-1, -0.5f, 0, 0.5f, 1]).Any(share =>
        {
            var point = one.Transform.Position + (one.Transform.Forward * length * share);
            var (middle, ahead) = (other.Transform.Position, other.Transform.Forward);
            var along = Math.Clamp(Vector3.Dot(point - middle, ahead), -otherLength, otherLength);
            return Vector3.Distance(point, middle + (ahead * along)) < width + otherWidth;
        });
    }

    /// <summary>Half of each: a body is slimmer than the room that it is given on its way, and as long.</summary>
    private static (float Length, float Width) BodyOf(MoverBehaviour mover)
    {
        var width = 0.7f * mover.Require<NavigationAgent>().Radius;
        return (ReachOf(mover) - width, width);
    }

    private static float ReachOf(MoverBehaviour mover) => mover.Require<NavigationAgent>().Radius + mover.HeadRoom;

    private static bool IsFree(Vector3 place, IReadOnlyList<Vector3> friends) =>
        friends.All(friend => (friend - place).Flattened().Length() > Spacing * 0.8f);

    /// <summary>There is room for a step to every side.</summary>
    private static bool IsOpen(Vector3 from, Vector3 place) =>
        Array.TrueForAll([Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ], step => CanStand(from, place + step));

    private static bool CanStand(Vector3 from, Vector3 place)
    {
        const float UpOrDown = 1.5f;
        const float Aside = 0.3f;
        return Navigation.TryFindNearest(place, UpOrDown, out var ground, radius: 0.7f)
            && (ground - place).Flattened().Length() < Aside
            && Navigation.CanReach(from, ground);
    }

    /// <summary>Tells whether a signpost or a wall would hide the player, who is seen from the same side everywhere.</summary>
    private sealed class ArrivalView(Transform player)
    {
        private const float Farthest = 20;

        private readonly Vector3 _camera = Camera.Main?.Transform.Position ?? player.Position;
        private readonly Surroundings _around = new(player.Position, Farthest, Layers.All, seesThroughTrees: true);

        public bool IsClear(Vector3 shift) => Array.TrueForAll([-0.5f, 0, 0.5f], side =>
        {
            var chest = player.Position + shift + new Vector3(0, 1.8f, 0) + (player.Right * side);
            return _around.FreeShare(chest, _camera + shift) == 1;
        });
    }
}
