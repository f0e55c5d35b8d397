/*
 * Guides the player through the choices and makes the foal at the end. The buttons hold the
 * choices themselves; ShowStep derives the current step from them whenever it runs and sets
 * buttons, hint and animation to match, so no step is stored that could disagree with them.
 * MakeFoal pays the catalyst, breeds and closes, while TryClosing asks first if there is a choice
 * to lose.
 */
namespace Bramblemane.Game;

/// <summary>Leads to a foal step by step: one parent, the other, and a catalyst. Nothing is kept or paid before the last step.</summary>
public sealed class BreedingParentsWindow : Window
{
    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    [Opens<BreedingParentsConfirmationWindow>]
    private WindowHandle _confirmationWindowHandle = null!;

    [Authored]
    [Required]
    private BreedingParentsTimelineAnimator _timelineAnimator = null!;

    [Authored]
    [Required]
    private ChooseParentsButton _parent1Button = null!;

    [Authored]
    [Required]
    private ChooseParentsButton _parent2Button = null!;

    [Authored]
    [Required]
    private CatalystButton _catalystButton = null!;

    [Authored]
    [Required]
    private BreedingButton _foalButton = null!;

    [Authored]
    [Required]
    private Label _hintText = null!;

    /// <summary>What to do at each of the four steps.</summary>
    [Authored]
    [Required]
    private LocalizationKey[] _hints = [];

    [Authored]
    [Required]
    private LocalizationKey _noPlaceHint = null!;

    private User User => _userManager.LocalUser;

    /// <summary>A foal without a place would have no card, and only one at a time can wait for its name.</summary>
    private bool HasRoomForFoal => _befriendingManager.HasEmptyHorseSlots && User.Horses.GetUnclaimedFoal() is null;

    public HorseEntry? GetParent1() => _parent1Button.SelectedHorse;

    public HorseEntry? GetParent2() => _parent2Button.SelectedHorse;

    public override void Initialize()
    {
        CanCloseWithBackButtonAction = TryClosing;
        ShowStep();
    }

    public void MakeFoal()
    {
        // The item is taken in the last test, so nothing is paid if an earlier one fails.
        // HasClosed keeps a second tap from paying again.
        if (HasClosed || !HasRoomForFoal || _catalystButton.SelectedCatalyst is not { } catalyst || !User.Items.TakeItem(catalyst))
        {
            return;
        }

        // Both parents are there because ShowStep enables the foal button only at the last step.
        _horseFactoryManager.BreedTameHorses(_parent1Button.SelectedHorseData!, _parent2Button.SelectedHorseData!);
        Close();
    }

    public void TryClosing()
    {
        // The first parent is enough to test, since the second button is off until it is chosen.
        if (GetParent1() is null)
        {
            Close();
            return;
        }

        var question = _uiManager.OpenWindow<BreedingParentsConfirmationWindow>(_confirmationWindowHandle);
        question.OnWindowClosed += _ =>
        {
            if (question.Confirm)
            {
                Close();
            }
        };
    }

    /// <summary>
    /// The choices change when the pickers close, and this window is not told, so it looks in every
    /// step.
    /// </summary>
    protected override void OnStep() => ShowStep();

    private void ShowStep()
    {
        // With only the first parent chosen the step is 1: the first two buttons are on, the
        // second is framed, and the second hint and Step2 follow.
        var step = GetParent1() is null ? 0 : GetParent2() is null ? 1 : _catalystButton.SelectedCatalyst is null ? 2 : 3;
        var hasRoom = HasRoomForFoal;
        ReadOnlySpan<BreedingButton> buttons = [_parent1Button, _parent2Button, _catalystButton, _foalButton];
        for (var index = 0; index < buttons.Length; index++)
        {
            buttons[index].SetEnabled(hasRoom && index <= step);
            buttons[index].ShowSelection(hasRoom && index == step);
        }

        _hintText.Text = (hasRoom ? _hints[step] : _noPlaceHint).Text;
        // Relies on Step1 to Step4 being consecutive; PlayStep ignores a step that is already
        // current.
        _timelineAnimator.PlayStep(BreedingParentsTimelineAnimator.TriggerId.Step1 + step);
    }
}
