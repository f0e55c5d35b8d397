/*
 * Handles everything that starts with a long press on one of the player's own horses. OnLongPress
 * opens the wheel, SetUpWheel fills it for that horse and hooks up the callbacks, and a choice
 * leads to OnEmoteHorse or CoTalkToHorse. Talks and mount quests finish much later, when
 * OnGenericEvent hears that they are over, so the fields prefixed with _talk, the start time and
 * _riddenOut carry what was begun across to its end.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

public sealed partial class PlayerEmote
{
    /// <summary>
    /// Compared with the scene's AnalyticsName exactly, case included.
    /// </summary>
    private const string AreaOfMountQuest = "springfields";

    [Authored]
    [Required]
    private EmotePlayerHorseAssetMap _emotePlayerHorseMap = null!;

    [Authored]
    [Required]
    [Opens<ContextMenuWindow>]
    private WindowHandle _windowTreat = null!;

    /// <summary>The wheel opens only while this is true.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _canOpenHorseWindowParameter = null!;

    /// <summary>The talk itself is a graph, which begins with this and raises the next when it is over.</summary>
    [Authored]
    [Required]
    private GenericEvent _talkToHorseEvent = null!;

    [Authored]
    [Required]
    private GenericEvent _talkEndedEvent = null!;

    [Authored]
    [Required]
    private GenericEvent _dailyMountQuestDoneEvent = null!;

    private HorseCare? _talkPartner;
    private HorseCare? _riddenOut;
    /// <summary>
    /// Settled when the talk begins, because by its end the cooldown has already been started.
    /// </summary>
    private bool _talkGivePoints;
    private double _timeStartedTalking;

    public enum MountedState
    {
        PlayerNotMounted,
        PlayerMountedOnHorse,
        PlayerMountedOnOtherHorse,
    }

    /// <summary>Null for a horse that is not the player's.</summary>
    private static HorseCare? CareOf(Horse horse) => !horse.IsWild && horse.HorseData.Data?.Entry is { } entry ? new HorseCare(horse, entry) : null;

    /// <summary>
    /// The press is marked as used only when all four conditions hold, so a long press on a wild
    /// horse stays unused.
    /// </summary>
    private void OnLongPress(Player.LongPressEvent pressed)
    {
        // Near a shy animal the button is held to stand still.
        if (_befriendingManager.State != BefriendingManager.BefriendingState.InsideTriggerBefriending
            && pressed.SceneObject.Get<Horse>() is { } horse
            && CareOf(horse) is { } care
            && _storageManager.GetValueOrDefault(_canOpenHorseWindowParameter))
        {
            pressed.Use();
            StartRoutine(CoCloseWhenPulled(OpenWheel(window => SetUpWheel(window, care))));
        }
    }

    /// <summary>
    /// Dragging means that the player wants to mount, whether the button is still down from opening the wheel or pressed
    /// again.
    /// </summary>
    private IEnumerator<Wait?> CoCloseWhenPulled(EmojiWindow wheel)
    {
        // How far the mouse must be dragged; a hand that clicks an icon trembles less.
        const float Pull = 40;
        while (wheel.IsAlive())
        {
            // The distance must exceed the limit: 40 leaves the wheel open, 41 closes it and hands
            // that same pointer to the player's input. If the wheel is closed in another way, the
            // loop ends without touching the input.
            if (_inputManager.Pointers.FirstOrDefault(pointer => pointer.DeltaDistanceSinceDown > Pull) is { } pulled)
            {
                wheel.Close();
                _player.Input.StartInputFrom(pulled.Id);
                yield break;
            }

            yield return null;
        }
    }

    private void SetUpWheel(EmojiWindow window, HorseCare care)
    {
        var state = _player.Horse.MountedHorse is not { } ridden ? MountedState.PlayerNotMounted
            : ridden == care.Horse ? MountedState.PlayerMountedOnHorse
            : MountedState.PlayerMountedOnOtherHorse;
        // Talk has no entry in the map, so it is appended last. The lists built from this one go
        // by place and must keep the order of the map's entries.
        int[] interactions = [.. _emotePlayerHorseMap.EntriesFor(state).Select(entry => (int)_emotePlayerHorseMap.GetByObject(entry)), HorseCare.Talk];
        var levels = _emotePlayerHorseMap.GetLevelRequirements(state);

        window.EmoteIcons = _emotePlayerHorseMap.GetIcons(state);
        window.EmoteLevelRestricted = levels;
        window.CurrentFriendshipLevel = care.Level;
        // With three entries and three level requirements, Talk stands at place 3, where
        // ElementAtOrDefault yields 0, so Talk needs no level of its own.
        window.EmoteFriendship = [.. interactions.Select((index, place) => care.CanGain(index) && care.Level >= levels.ElementAtOrDefault(place))];
        window.EmoteCooldowns = [.. interactions.Select(care.Cooldown)];
        // Also true when the level has no scene information, since null differs from the name.
        window.WrongSceneFriendship = _gameLevel.SceneInformation?.AnalyticsName != AreaOfMountQuest;
        window.IsRidingOut = _userManager.LocalUser.Quests2.IsUnderWay(QuestType.AnimalQuest);
        window.ShowTalkInEmoteWindow = true;
        window.OnSelectedEmote = icon => OnEmoteHorse(care, icon);
        window.OnSelectedTalk = () => StartRoutine(CoTalkToHorse(care));
    }

    /// <summary>
    /// The lookup by icon relies on SetUpWheel having taken the icons from this same map. A mount
    /// quest is only begun here and earns its points when its done event arrives; a treat first
    /// needs an item; all other types go straight to CoCare without one.
    /// </summary>
    private void OnEmoteHorse(HorseCare care, Sprite icon)
    {
        var entry = _emotePlayerHorseMap.GetByIcon(icon)!;
        switch (_emotePlayerHorseMap.GetByObject(entry))
        {
            case EmotePlayerHorseType.MountQuest:
                // Kept so that FindRiddenOut can credit this horse, whichever one is active when
                // the quest is done.
                _riddenOut = care;
                care.StartCooldown((int)EmotePlayerHorseType.MountQuest);
                care.Announce((int)EmotePlayerHorseType.MountQuest);
                AnalyticsHelper.Event(Events.AnimalFriendship.MountQuestStarted, (Keys.Name, care.BreedId));
                break;
            case EmotePlayerHorseType.Treat:
                AskForTreat(care, entry);
                break;
            default:
                StartRoutine(CoCare(care, entry, null));
                break;
        }
    }

    /// <summary>
    /// Care begins only once the menu has closed with an item selected; closing it without a choice
    /// does nothing.
    /// </summary>
    private void AskForTreat(HorseCare care, EmotePlayerHorseAssetMap.EmoteAssetEntry entry) =>
        _uiManager.OpenWindow<ContextMenuWindow>(_windowTreat, menu =>
        {
            menu.FillWithAcceptedItems(care.Horse);
            menu.OnWindowClosed += _ =>
            {
                // The horse may have vanished while the menu was open.
                if (menu.SelectedItem is { } treat && care.Horse.IsAlive())
                {
                    StartRoutine(CoCare(care, entry, treat));
                }
            };
        });

    /// <summary>
    /// Input stays disabled while player and horse take their places. A mounted horse needs no
    /// placing, so the talk begins at once; otherwise the player steps back, then turns, and the
    /// horse turns last.
    /// </summary>
    private IEnumerator<Wait?> CoTalkToHorse(HorseCare care)
    {
        const float DegreesPerSecond = 720;
        var horse = care.Horse;
        _inputManager.DisableInputModule();
        try
        {
            // The wheel has to close first: it would stop the player's steps, and hide the talk.
            yield return null;
            if (horse == _player.Horse.MountedHorse)
            {
                BeginTalk(care);
            }
            else
            {
                // Not undone in this routine: EndTalk lets the horse go once the talk is over.
                care.HoldStill();
                using var approach = new HorseApproach(_player, horse, () => !horse.IsAlive());
                yield return StartRoutine(approach.CoStepBack());
                BeginTalk(care);
                // A player who sits on another horse turns by turning that horse.
                var turner = _player.Horse.MountedHorse?.Transform ?? Transform;
                // At 720 degrees per second a half turn takes a quarter of a second. Checking that
                // the horse is alive comes first, so its transform is not read after it is gone
                // and the wait simply ends.
                yield return Wait.While(() => horse.IsAlive() && turner.LookAt(horse.Transform.Position, DegreesPerSecond));
                yield return Wait.While(
                    () => horse.IsAlive() && approach.CanTurnToPlayer && horse.Transform.LookAt(turner.Position, DegreesPerSecond));
            }
        }
        finally
        {
            _inputManager.EnableInputModule();
        }

        // Raised after the finally block, so the graph starts with input enabled, and after
        // BeginTalk, so that OnGenericEvent already has a partner when the talk ends.
        Announce(_talkToHorseEvent);
    }

    /// <summary>
    /// CanGain is asked before the cooldown starts and its answer is kept, so the cooldown of this
    /// very talk cannot cost it its points.
    /// </summary>
    private void BeginTalk(HorseCare care)
    {
        care.Announce(HorseCare.Talk);
        _talkGivePoints = care.CanGain(HorseCare.Talk);
        if (_talkGivePoints)
        {
            care.StartCooldown(HorseCare.Talk);
        }
        else
        {
            care.ReportNoScore(HorseCare.Talk);
        }

        _talkPartner = care;
        _timeStartedTalking = Clock.RealTime;
    }

    private void OnGenericEvent(GenericEvent.GenericInstanceEvent raised)
    {
        if (raised.Event == _talkEndedEvent && _talkPartner is { } partner)
        {
            EndTalk(partner);
        }
        else if (raised.Event == _dailyMountQuestDoneEvent && FindRiddenOut() is { } care)
        {
            AnalyticsHelper.Event(Events.AnimalFriendship.MountQuestFinished, (Keys.Name, care.BreedId));
            care.AddFriendshipPoints((int)EmotePlayerHorseType.MountQuest);
        }
    }

    /// <summary>
    /// A mount quest outlasts travel and restarts, but <see cref="_riddenOut"/> does not. The horse at hand counts then.
    /// </summary>
    private HorseCare? FindRiddenOut() =>
        _riddenOut ?? (GameLevel.Instance is { } level && level.Player == _player && level.ActiveHorse.OrNone() is { } horse ? CareOf(horse) : null);

    private void EndTalk(HorseCare care)
    {
        care.LetGo(_player);
        if (_talkGivePoints)
        {
            // Cleared before the award, so another end event gives no points until BeginTalk
            // grants them again.
            _talkGivePoints = false;
            care.AddFriendshipPoints(HorseCare.Talk);
        }

        // The cast drops fractions: 12.9 seconds are reported as 12.
        AnalyticsHelper.Event(
            Events.AnimalFriendship.TimeInDialogue,
            (Keys.Personality, care.Personality.ToString()),
            (Keys.ElapsedSeconds, (int)(Clock.RealTime - _timeStartedTalking)));
    }
}
