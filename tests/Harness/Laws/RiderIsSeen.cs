/*
 * Checks twice a second whether the rider's chest is within the camera's view and free of
 * obstacles, while the player is in charge of the rider. Ten looks in vain in a row, about five
 * seconds, break the law.
 */
using Bramblemane.Game;

namespace Bramblemane.Harness;

/// <summary>
/// Whoever steers the rider sees it, but for the moment that it takes to ride past a tree. Only an animal that is being befriended
/// matters more to the view.
/// </summary>
internal sealed class RiderIsSeen : Law
{
    private const int StepsBetweenLooks = Clock.StepsPerSecond / 2;
    private const int MostLooksInVain = 10;
    private const float Reach = 25;

    private readonly Injected<UIManager> _uiManager = new();
    private readonly Injected<InputManager> _inputManager = new();
    private readonly Injected<BefriendingManager> _befriendingManager = new();
    private readonly Injected<GameLevel> _gameLevel = new();
    private int _looksInVain;

    public override string Fault => "The rider is not seen";

    private bool IsBefriending => _befriendingManager.Get is { State: BefriendingManager.BefriendingState.InsideTriggerBefriending };

    public override bool Holds()
    {
        if (Clock.Step % StepsBetweenLooks == 0)
        {
            // A look at which the rider is seen, not steered or busy befriending sets the count
            // back to zero, so only an unbroken stretch counts.
            _looksInVain = _gameLevel.Get?.Player is { } rider && IsSteered(rider) && !IsBefriending && !IsSeen(rider) ? _looksInVain + 1 : 0;
        }

        return _looksInVain < MostLooksInVain;
    }

    private bool IsSteered(Player rider) => _uiManager.Get is { IsScreenFree: true } && _inputManager.Get?.IsInCharge(rider.Input) == true;

    private static bool IsSeen(Player rider)
    {
        var chest = rider.Transform.Position + new Vector3(0, rider.Horse.IsMounted ? 1.8f : 1.2f, 0);
        // The bounds have no size, so this tests the chest as a single point.
        if (!rider.Display.IsShown || Camera.Main is not { } camera || !camera.Frustum.Meets(new Bounds(chest, chest)))
        {
            return false;
        }

        var around = new Surroundings(rider.Transform.Position, Reach, Layers.All, seesThroughTrees: true);
        // Tries three points along the camera's right, so they stay side by side on screen from
        // any angle. One wholly free line is enough.
        return new[] { -0.2f, 0, 0.2f }.Any(aside => around.FreeShare(chest + (camera.Transform.Right * aside), camera.Transform.Position) == 1);
    }
}
