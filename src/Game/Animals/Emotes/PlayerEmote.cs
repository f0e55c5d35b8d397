/*
 * Opens the emoji or emote wheel from the HUD button and plays what is picked there. An emoji is
 * shown and announced at once, while an emote runs as the routine CoPlayEmote, inside a
 * WatchedScene that turns a press into a request to stop. OnWake also subscribes the handlers for
 * long presses and generic events, through which the care of horses begins and ends.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Lets the player show emojis and emotes, and look after a horse.</summary>
public sealed partial class PlayerEmote : CharacterEmote
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private CutsceneManager _cutsceneManager = null!;

    [Inject]
    private StorageParametersManager _storageManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Sibling]
    private Player _player = null!;

    [Authored]
    [Required]
    private EmotePlayerAssetMap _emotePlayerMap = null!;

    [Authored]
    [Required]
    [Opens<EmojiWindow>]
    private WindowHandle _windowEmojis = null!;

    private PlayerAnims Anims => _player.Animator;

    protected override void OnWake()
    {
        this.Listen<HUD.HUDEmoteButtonEvent>(OnEmoteButton);
        this.Listen<Player.LongPressEvent>(OnLongPress);
        this.Listen<GenericEvent.GenericInstanceEvent>(OnGenericEvent);
    }

    /// <summary>
    /// Entries may leave their events unset; null is skipped here so that callers need not check.
    /// </summary>
    private static void Announce(GenericEvent? occurrence)
    {
        if (occurrence is not null)
        {
            EventManager<GenericEvent.GenericInstanceEvent>.Invoke(new(occurrence));
        }
    }

    /// <summary>
    /// False for a horse that is missing, gone or inactive, so that a wait on it cannot hang.
    /// </summary>
    private static bool IsActing(Horse? horse) => horse.IsAlive() && horse.SceneObject.IsActive && horse.Anims.IsInActionAnimation;

    private void OnEmoteButton(HUD.HUDEmoteButtonEvent pressed)
    {
        switch (pressed.Type)
        {
            case HUD.HUDEmoteButtonEvent.EmoteType.Emoji:
                OpenWheel(window => (window.EmojiIcons, window.OnSelectedEmoji) = (EmoteMap.GetIcons(), OnEmoji));
                break;
            case HUD.HUDEmoteButtonEvent.EmoteType.Emote:
                OpenWheel(window => (window.EmoteIcons, window.OnSelectedEmote) = (_emotePlayerMap.GetIcons(), OnEmote));
                break;
        }
    }

    /// <summary>
    /// SkipTypeMenu is set before the caller's setup runs, so a setup could still override it.
    /// </summary>
    private EmojiWindow OpenWheel(Action<EmojiWindow> setup) => _uiManager.OpenWindow<EmojiWindow>(_windowEmojis, window =>
    {
        window.SkipTypeMenu = true;
        setup(window);
    });

    private void OnEmoji(Sprite icon)
    {
        // Never null as long as the wheel was filled from this same map.
        var entry = EmoteMap.GetByIcon(icon)!;
        var type = EmoteMap.GetByObject(entry);
        Show(icon);
        Announce(entry.OnStartEvent);
        EventManager<Player.EmojiEvent>.Invoke(new(type));
        AnalyticsHelper.Event(Events.PlayerAction.UsedEmoji, (Keys.Id, type.ToString()));
    }

    private void OnEmote(Sprite icon)
    {
        // An emote picked during another action is dropped, and not reported either.
        if (!Anims.IsInActionAnimation)
        {
            StartRoutine(CoPlayEmote(_emotePlayerMap.GetByIcon(icon)!));
            AnalyticsHelper.Event(Events.PlayerAction.UsedEmote, (Keys.Id, icon.Name));
        }
    }

    /// <summary>A looping emote goes on until a tap.</summary>
    private IEnumerator<Wait?> CoPlayEmote(EmotePlayerAssetMap.EmoteAssetEntry entry)
    {
        // Disposed when the routine ends, after the stop event, so that event is still announced
        // within the cut-scene.
        using var scene = new WatchedScene(_cutsceneManager, _inputManager);
        // The horse joins in only if it is the active one, the player's own and at the highest
        // level; otherwise friend is null and the player performs alone.
        var friend = _player.Horse.ActiveHorse.OrNone() is { } active && CareOf(active) is { IsAtHighestLevel: true } care ? care : null;
        Announce(entry.OnStartEvent);
        Anims.PlayAnimation(entry.Animation);
        try
        {
            // One that grazes would soon rather do that.
            friend?.HoldStill();
            friend?.Horse.Anims.PlayAnimation(entry.HorseAnimation);
            // With an infinite limit the clock never ends the loop; a tap or an opened window
            // does.
            yield return StartRoutine(CoActToEnd(friend?.Horse, scene, float.PositiveInfinity));
        }
        finally
        {
            friend?.LetGo(_player);
        }

        Announce(entry.OnStopEvent);
    }

    /// <summary>Waits for the actions of player and horse; a tap or a window ends those that loop.</summary>
    private IEnumerator<Wait?> CoActToEnd(Horse? horse, WatchedScene scene, float mostSecondsOfLoop)
    {
        var end = Clock.Time + mostSecondsOfLoop;
        try
        {
            // The wheel that this was chosen from closes meanwhile.
            yield return null;
            // An action that does not loop passes straight through here and is awaited by the last
            // wait instead.
            yield return Wait.While(() => IsLooping() && !scene.IsTapped && _uiManager.NumWindowsOpen == 0 && Clock.Time < end);
        }
        finally
        {
            StopLoop(Anims);
            StopLoop(horse.OrNone()?.Anims);
        }

        // Lets the closing animations play out. A horse that still reports looping is not waited
        // for, whereas the player is waited for in any case.
        yield return Wait.While(() => Anims.IsInActionAnimation || (IsActing(horse) && !horse!.Anims.IsInLooping));

        bool IsLooping() => Anims.IsInLooping || horse.OrNone()?.Anims.IsInLooping == true;

        static void StopLoop(ActionAnims? anims)
        {
            if (anims?.IsInLooping == true)
            {
                anims.StopLooping();
            }
        }
    }
}
