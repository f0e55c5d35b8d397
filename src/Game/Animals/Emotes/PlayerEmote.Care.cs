/*
 * Plays a scene of care between player and horse as one routine. CoCare holds the horse still,
 * switches to the friendship camera, waits for running animations, walks the player to the horse
 * if needed, and lets Perform start animations and hands. The finally block undoes all of this
 * however the routine ends. Only a scene that gets through the whole try block takes the treat and
 * completes the care.
 */
namespace Bramblemane.Game;

public sealed partial class PlayerEmote
{
    private const float MostSecondsOfLoop = 5;

    [Inject]
    private SidekickManager _sidekickManager = null!;

    /// <summary>Switched on for the scenes of care.</summary>
    [Authored]
    [Required]
    private VirtualCamera _friendshipCam = null!;

    [Authored]
    [Required]
    private CaringHands _hands = null!;

    /// <summary>Brushing, a treat, petting or a hug. What is cut short costs nothing and gives nothing.</summary>
    private IEnumerator<Wait?> CoCare(HorseCare care, EmotePlayerHorseAssetMap.EmoteAssetEntry entry, AssetDBEntryAsset? treat)
    {
        var type = _emotePlayerHorseMap.GetByObject(entry);
        var horse = care.Horse;
        var spot = horse.HorseData.Parts?.Get<CareSpots>()?.Find(type);
        var scene = new WatchedScene(_cutsceneManager, _inputManager);
        // The condition calls the approach off when the player taps or the horse is gone.
        var approach = new HorseApproach(_player, horse, () => scene.IsTapped || !horse.IsAlive());
        try
        {
            _sidekickManager.SendAway(isAway: true);
            care.HoldStill();
            ShowThroughFriendshipCam(horse, entry, spot);

            // Windows that close stop the player's walk, so this one has to be closed first.
            yield return null;
            // Waits for earlier actions of both player and horse, unless the scene is called off
            // meanwhile.
            yield return Wait.While(() => (Anims.IsInActionAnimation || IsActing(horse)) && !approach.IsCalledOff);
            if (entry.UseOffsetFromHorse && !_player.Horse.IsMounted)
            {
                yield return StartRoutine(approach.CoWalk(entry.OffsetFromHorse, spot));
            }

            if (approach.IsCalledOff)
            {
                // The finally block still runs, but the code after it does not: the treat is kept
                // and the care is not completed.
                yield break;
            }

            Perform(horse, entry, spot, treat);
            yield return StartRoutine(CoActToEnd(horse, scene, MostSecondsOfLoop));
            Announce(entry.OnStopEvent);
        }
        finally
        {
            _sidekickManager.SendAway(isAway: false);
            _hands.LetGo();
            approach.Dispose();
            care.LetGo(_player);
            scene.Dispose();
            _friendshipCam.OrNone()?.SceneObject.ActiveSelf = false;
        }

        if (treat is not null)
        {
            _userManager.LocalUser.Items.TakeItem(treat);
        }

        care.Complete((int)type);
    }

    private void Perform(Horse horse, EmotePlayerHorseAssetMap.EmoteAssetEntry entry, CareSpot? spot, AssetDBEntryAsset? treat)
    {
        Announce(entry.OnStartEvent);
        if (entry.PlayerAnimation is not null)
        {
            Anims.PlayAnimation(entry.PlayerAnimation);
        }

        if (entry.HorseAnimation is not null)
        {
            horse.Anims.PlayAnimation(entry.HorseAnimation);
        }

        // The hands reach out only on foot and only if the horse has a spot for this care; without
        // a treat they get no template.
        if (entry.Gesture is not null && spot is not null && !_player.Horse.IsMounted)
        {
            _hands.Touch(spot, entry.Gesture, treat?.WorldSpawnTemplate);
        }
    }

    private void ShowThroughFriendshipCam(Horse horse, EmotePlayerHorseAssetMap.EmoteAssetEntry entry, CareSpot? spot)
    {
        // Detached, so that the camera no longer moves with its former parent.
        _friendshipCam.Transform.SetParent(null);
        _friendshipCam.Follow = _friendshipCam.LookAt = horse.Transform;
        // Relative to the horse, and set before the next line, which passes it to CareSight.
        _friendshipCam.LookOffset = horse.Transform.ToLocal(FindChestOfRider(horse, spot));
        _friendshipCam.Offset = spot is null ? entry.CameraOffset : new CareSight(horse.Transform, _friendshipCam.LookOffset).ChooseSide(entry.CameraOffset, spot.Outward);
        // Switched on last, when target and offsets are in place.
        _friendshipCam.SceneObject.ActiveSelf = true;
    }

    /// <summary>On a slope, whoever stands before the horse's head stands lower or higher than the horse.</summary>
    private static Vector3 FindChestOfRider(Horse horse, CareSpot? spot)
    {
        const float Height = 1.1f;
        const float Slope = 2;
        // Without a spot, the horse's own position is used.
        var place = spot?.PlaceAt(0) ?? horse.Transform.Position;
        // Searches from the horse's height, not the spot's. If the ground found is at 4.5, the
        // result is at 5.6, with X and Z unchanged.
        Navigation.TryFindNearest(place with { Y = horse.Transform.Position.Y }, Slope, out var ground);
        return place with { Y = ground.Y + Height };
    }
}
