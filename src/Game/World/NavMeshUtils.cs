namespace Bramblemane.Game;

/// <summary>Finds places where an animal can appear and walk on from.</summary>
public static class NavMeshUtils
{
    public const float MaxDistanceFromPosition = 1;

    private const float FarAway = 1000;
    private const float HighestDrop = 100;

    private static readonly Injected<CameraManager> Cameras = new();

    private static int WalkableGround => Layers.Mask("Walkable");

    private static int WalkableArea => Navigation.AreaMask(Navigation.WalkableArea);

    /// <summary>A place beside <paramref name="from"/> that can be walked to from there; false, and its own place, when there is none.</summary>
    public static bool DetermineSafeSpawn(
        Transform from, out Vector3 position, out Quaternion rotation, float offset = 2, bool forceOutsideCameraFrustrum = false)
    {
        rotation = from.Rotation;
        foreach (var distance in (ReadOnlySpan<float>)[offset, offset / 2])
        {
            foreach (var direction in (ReadOnlySpan<Vector3>)[from.Right, -from.Right, from.Forward, -from.Forward])
            {
                var candidate = from.Position + (direction * distance);
                if ((!forceOutsideCameraFrustrum || !IsInView(candidate))
                    && IsSafeSpawnToRunFrom(from.Position, candidate, out position, MaxDistanceFromPosition))
                {
                    return true;
                }
            }
        }

        position = from.Position;
        return false;
    }

    /// <summary>One attempt to find a place just out of view from which <paramref name="targetPosition"/> can be reached; callers repeat it.</summary>
    public static bool FindSafeSpawnOutsideFrustum(
        Vector3 targetPosition, out Vector3 spawnPosition, float marginFromViewPort, float navMeshSearchRadius)
    {
        spawnPosition = targetPosition;
        return TryFindGroundPositiontOutsideViewPort(out var ground, marginFromViewPort)
            && IsSafeSpawnToRunFrom(targetPosition, ground, out spawnPosition, navMeshSearchRadius);
    }

    public static bool TryFindGroundPositiontOutsideViewPort(out Vector3 position, float marginFromViewPort) =>
        FindGroundAtViewPortCoords(FindRandomCoordsOutsideViewPort(marginFromViewPort), out position);

    /// <summary>Below the lower edge, or beyond the left or right one; never above, where the sky is.</summary>
    public static Vector3 FindRandomCoordsOutsideViewPort(float marginFromViewPort)
    {
        const float LowerEdge = 0.5f;
        const float LeftEdge = 0.2f;
        const float Highest = 0.8f;
        var side = Chance.Source.NextSingle();
        var along = Chance.Source.NextSingle();
        return side > LowerEdge ? new Vector3(along, -marginFromViewPort, FarAway)
            : side > LeftEdge ? new Vector3(-marginFromViewPort, along * Highest, FarAway)
            : new Vector3(1 + marginFromViewPort, along * Highest, FarAway);
    }

    public static bool FindGroundAtViewPortCoords(Vector3 inCoords, out Vector3 position)
    {
        position = default;
        if (Cameras.Get?.RenderingCamera?.Camera is not { } camera
            || !Physics.CastBetween(camera.Transform.Position, camera.ViewportToWorld(inCoords), out var hit, WalkableGround)
            || IsInView(hit.Point))
        {
            return false;
        }

        position = hit.Point;
        return true;
    }

    /// <summary>The nearest place to stand, if a whole way leads there from <paramref name="targetPosition"/>.</summary>
    public static bool IsSafeSpawnToRunFrom(Vector3 targetPosition, Vector3 spawnPosition, out Vector3 outPosition, float searchRadius) =>
        Navigation.TryFindNearest(spawnPosition, searchRadius, out outPosition, WalkableArea)
        && Navigation.CanReach(targetPosition, outPosition, WalkableArea);

    /// <summary>False, and the height of <paramref name="position"/> itself, when there is no ground below.</summary>
    public static bool FindGroundBeneathPoint(Vector3 position, out float y)
    {
        var isFound = Physics.Cast(new Ray(position, -Vector3.UnitY), out var hit, HighestDrop, WalkableGround);
        y = isFound ? hit.Point.Y : position.Y;
        return isFound;
    }

    /// <summary>Asks for the room a horse takes, not for a point.</summary>
    private static bool IsInView(Vector3 position) =>
        Cameras.Get?.RenderingCamera?.IsInsideFrustum(Bounds.Around(position, new Vector3(1.5f))) == true;
}
