/*
 * Finds the player's adult horses that have the skill a gate takes and offers one through a
 * confirmation window. If one is at home, confirming mounts the player on it; if all are foraging,
 * confirming opens the collections menu instead. Either way the caller's onSwitch runs only after
 * a short pause and once the screen is free, so that the gate can be tried again.
 */
namespace Bramblemane.Game;

/// <summary>Asks whether the player wants to change to a horse that can pass, or to call one back from foraging.</summary>
public sealed class HorseSwitcher : Switcher
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Authored]
    [Required]
    [Opens<ConfirmationWindow>]
    private WindowHandle _confirmationWindowHandle = null!;

    [Authored]
    [Required]
    [Opens<GameMenuWindow>]
    private WindowHandle _gameMenuWindow = null!;

    /// <summary>In all four texts {0} is the skill.</summary>
    [Authored]
    [Required]
    private LocalizationKey _locaHeader = null!;

    [Authored]
    [Required]
    private LocalizationKey _locaBody = null!;

    [Authored]
    [Required]
    private LocalizationKey _locaForageHeader = null!;

    [Authored]
    [Required]
    private LocalizationKey _locaForageBody = null!;

    private HorsesController Horses => _userManager.LocalUser.Horses;

    /// <summary>Foals carry nobody.</summary>
    public List<HorseEntry> ValidHorseEntries(Skill skill) =>
    [
        .. Horses.Befriended.Where(horse =>
            _horseManager.GetDevelopmentState(horse) == HorseManager.DevelopmentState.Adult
            && skill.CheckSkill(_horseManager.GetSkillBy(horse.HorseModel.SkillId))),
    ];

    /// <summary>
    /// A horse with zero minutes left counts as back.
    /// </summary>
    public List<HorseEntry> ValidNonForagingHorseEntries(Skill skill) => ValidHorseEntries(skill).FindAll(horse => Horses.MinutesUntilForageDone(horse) <= 0);

    /// <summary>
    /// Foraging horses count too, since PromptSwitchTo has an offer for them as well.
    /// </summary>
    public override bool CanSwitchTo(Skill skill) => ValidHorseEntries(skill).Count > 0;

    /// <summary>
    /// Of three suitable horses with one out foraging, the pick is among the other two; with all
    /// three out, the forage texts are used; with no suitable horse, no window opens. The list is
    /// made when asking, but the random pick waits for the confirmation.
    /// </summary>
    public override void PromptSwitchTo(Skill skill, Action onSwitch)
    {
        if (ValidNonForagingHorseEntries(skill) is { Count: > 0 } available)
        {
            Ask(_locaHeader, _locaBody, skill, () =>
            {
                if (SwitchHorse(available.GetRandomElement()!))
                {
                    StartRoutine(CoWhenScreenIsFree(onSwitch));
                }
            });
        }
        else if (CanSwitchTo(skill))
        {
            Ask(_locaForageHeader, _locaForageBody, skill, () =>
            {
                _uiManager.OpenWindow<GameMenuWindow>(_gameMenuWindow, menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Collections);
                // Waits for the menu to close, not for a horse to be called back, so onSwitch may
                // run with the same horse as before.
                StartRoutine(CoWhenScreenIsFree(onSwitch));
            });
        }
    }

    private void Ask(LocalizationKey header, LocalizationKey body, Skill skill, Action onConfirmed) =>
        _uiManager.OpenWindow<ConfirmationWindow>(_confirmationWindowHandle, window =>
        {
            window.Setup(header.Format(skill.LocalizedName), body.Format(skill.LocalizedName));
            // The answer is read when the window closes; closing it without confirming changes
            // nothing.
            window.OnWindowClosed += _ =>
            {
                if (window.Confirmed)
                {
                    onConfirmed();
                }
            };
        });

    /// <summary>False when there is no room for a horse.</summary>
    private bool SwitchHorse(HorseEntry entry)
    {
        // The player is checked first, so that without one no horse is brought out.
        if (_gameLevel.Player is not { } player || _horseFactoryManager.BringAsActive(entry) is not { } horse)
        {
            return false;
        }

        player.Horse.Mount(horse);
        player.Animator.ForceMount();
        return true;
    }

    /// <summary>A new horse stops whatever it was told before its first step.</summary>
    private IEnumerator<Wait?> CoWhenScreenIsFree(Action then)
    {
        const float SecondsToSettle = 0.4f;
        yield return Wait.Seconds(SecondsToSettle);
        yield return Wait.Until(() => _uiManager.IsScreenFree);
        then();
    }
}
