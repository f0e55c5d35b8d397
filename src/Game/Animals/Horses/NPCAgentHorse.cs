namespace Bramblemane.Game;

/// <summary>
/// What reaching a horse does. A wild one is won, taken home or, when it is sick, whispered to; an owned one is mounted or made
/// the main one; a foal is only glad of the visit.
/// </summary>
public sealed class NPCAgentHorse : NPCAgentAnimal
{
    private bool _isWhispering;

    [Sibling]
    private Horse _horse = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    private float _foalHeartDuration = 2;

    [Authored]
    [Required]
    private SceneLinkAsset _lightWhisperingScene = null!;

    public override bool CanNavigateTo => !_horse.IsWild || State == HorseFSM.AIStates.Docile;

    public override bool CanActivate => _horse.IsWild
        ? State is HorseFSM.AIStates.Alerted or HorseFSM.AIStates.Sick or HorseFSM.AIStates.Docile
            || (State == HorseFSM.AIStates.Interested && _horse.CanMount)
        : _horse.CanMount;

    public override InteractionType InteractionType => InteractionType.Talk;

    protected override IBefriendable Friend => _horse;

    private HorseFSM.AIStates State => _horse.FSM.CurrentState;

    public override void Activate()
    {
        if (_horse.HorseData.HasFoalBody)
        {
            Require<HorseOSD>().SetTemporaryState(HorseOSD.States.InLove, _foalHeartDuration);
        }
        else if (State == HorseFSM.AIStates.Sick)
        {
            StartLightWhispering();
        }
        else if (State == HorseFSM.AIStates.Docile)
        {
            Adopt(asksFirst: true);
        }
        else if (!_horse.IsWild)
        {
            ActivateDomestic();
        }
        else if (CanActivate)
        {
            ActivateWild();
        }
    }

    /// <summary>It stays wild until it is taken home, or it could be ridden off before it has a name.</summary>
    protected override void Calm() => _horse.FSM.SetState(HorseFSM.AIStates.Tame);

    protected override void SetupScene(Scene scene, Action onDestroy) => DriverOf<BefriendSceneHorse>(scene).Setup(_horse, onDestroy);

    protected override IEnumerator<Wait?> CoAdd(string name)
    {
        var data = _horse.HorseData.Data!;
        var entry = User.Horses.Add(data.Model, name, isNew: true, AnimalSourceType.Befriended);
        data.SetEntry(entry);

        // Stored in the same step: a game that ends before the next must not leave a new player on foot.
        var isToBeRidden = User.Horses.Active is null;
        if (isToBeRidden)
        {
            User.Horses.SetActive(entry);
        }

        _horse.SetTame();
        EventManager<Animal.AddedEvent>.Invoke(new(SceneObject));

        // An animal that cannot be released comes with a place of its own.
        if (data.Breed.IsUndeletable)
        {
            BefriendingManager.AddMountSlot();
            yield return null;
        }

        if (isToBeRidden)
        {
            _horse.HorseData.Parts?.ShowTack(data.Breed.SpeciesType == SpeciesType.Horse);
            User.Horses.SetActive(_horse);
        }
        else
        {
            SceneObject.Destroy();
        }
    }

    /// <summary>Input stays on while the scene loads, and a second tap must not bring it twice.</summary>
    private void StartLightWhispering()
    {
        if (!_isWhispering)
        {
            _isWhispering = true;
            SceneManager.PushAdditiveScene(
                _lightWhisperingScene, scene => DriverOf<LightWhisperingScene>(scene).Setup(_horse, OnHealed, onFail: () => _isWhispering = false));
        }
    }

    private void OnHealed()
    {
        _isWhispering = false;
        _horse.OrNone()?.FSM.SetState(HorseFSM.AIStates.Panic);
    }

    private void ActivateDomestic()
    {
        if (GameLevel.SceneInformation?.IsStable == true && !User.Horses.IsActive(_horse))
        {
            AskIfHorseShouldBeMain();
        }
        else
        {
            Mount();
        }
    }

    /// <summary>It waits for the answer: meanwhile it could graze its way across the yard, and be mounted from afar.</summary>
    private void AskIfHorseShouldBeMain()
    {
        _horse.FSM.SetState(HorseFSM.AIStates.Tame);
        DialogueManager.AskQuestion(
            new LocalizationKey(LocalizationEnum.HORSE_MAIN_TITLE).Text,
            new LocalizationKey(LocalizationEnum.HORSE_MAIN_QUESTION).Format(_horse.HorseData.Data?.Entry?.Name),
            new LocalizationKey(LocalizationEnum.APP_NO).Text,
            new LocalizationKey(LocalizationEnum.APP_YES).Text,
            onRedButton: () => _horse.OrNone()?.FSM.SetState(HorseFSM.AIStates.TameGracing),
            onGreenButton: BecomeMain,
            closeOnBackButton: false);
    }

    private void BecomeMain()
    {
        GameLevel.Player?.Horse.Dismount();
        User.Horses.SetActive(_horse);
        Mount();
    }

    private void Mount() => GameLevel.Player?.Horse.Mount(_horse);
}
