namespace Bramblemane.Game;

/// <summary>Lets the player get on an owned horse, or make it the main one. A foal is only glad of the visit.</summary>
public sealed class NPCAgentHorse : NPCAgent
{
    [Sibling]
    private Horse _horse = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    private float _foalHeartDuration = 2;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    public override bool CanNavigateTo => !_horse.IsWild;

    public override bool CanActivate => !_horse.IsWild && _horse.CanMount;

    public override InteractionType InteractionType => InteractionType.Talk;

    private HorsesController Horses => _userManager.LocalUser.Horses;

    public override void Activate()
    {
        if (_horse.IsWild)
        {
            return;
        }

        if (_horseManager.IsFoal(_horse.HorseData.Data?.Entry))
        {
            Get<HorseOSD>()!.SetTemporaryState(HorseOSD.States.InLove, _foalHeartDuration);
        }
        else if (_gameLevel.SceneInformation?.IsStable == true && !Horses.IsActive(_horse))
        {
            AskIfHorseShouldBeMain();
        }
        else
        {
            Mount();
        }
    }

    protected override void OnWake()
    {
        base.OnWake();
        this.Inject();
    }

    private void AskIfHorseShouldBeMain() => _dialogueManager.AskQuestion(
        new LocalizationKey(LocalizationEnum.HORSE_MAIN_TITLE).Text,
        new LocalizationKey(LocalizationEnum.HORSE_MAIN_QUESTION).Format(_horse.HorseData.Data?.Entry?.Name),
        new LocalizationKey(LocalizationEnum.APP_NO).Text,
        new LocalizationKey(LocalizationEnum.APP_YES).Text,
        onRedButton: null,
        onGreenButton: BecomeMain,
        closeOnBackButton: false);

    private void BecomeMain()
    {
        _gameLevel.Player?.Horse.Dismount();
        Horses.SetActive(_horse);
        Mount();
    }

    private void Mount() => _gameLevel.Player?.Horse.Mount(_horse);
}
