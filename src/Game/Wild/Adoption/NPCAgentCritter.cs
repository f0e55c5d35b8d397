/*
 * Activation means two things, told apart by the critter's state: a docile one is taken home, an
 * alerted or interested one is won and goes to the cut-scene. The base class runs both paths and
 * calls back here, to Calm and SetupScene for the scene and to CoAdd once the name is settled.
 */
namespace Bramblemane.Game;

/// <summary>Lets the player win a wild critter by reaching it, and take it home once it is docile.</summary>
public sealed class NPCAgentCritter : NPCAgentAnimal
{
    [Sibling]
    private Critter _critter = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private CompanionFactoryManager _companionFactoryManager = null!;

    public override bool CanActivate => _critter.Wild is { IsAlerted: true } or { IsInterested: true } or { IsDocile: true };

    protected override IBefriendable Friend => _critter;

    public override void Activate()
    {
        if (_critter.Wild.IsDocile)
        {
            // An undeletable breed skips the window even when no slot is free, because CoAdd adds
            // a slot for it.
            Adopt(asksFirst: !BefriendingManager.HasEmptyCompanionSlots && !_critter.Breed.IsUndeletable);
        }
        else if (CanActivate)
        {
            ActivateWild();
        }
    }

    protected override void Calm() => _critter.SetTame();

    protected override void SetupScene(Scene scene, Action onDestroy) => DriverOf<BefriendSceneOther>(scene).Setup(_critter, onDestroy);

    protected override IEnumerator<Wait?> CoAdd(string name)
    {
        var data = _critter.CompanionData.Data!;
        var entry = User.Companions.Add(data.Model, name, isNew: true, AnimalSourceType.Befriended);
        // Linked before AddedEvent goes out, so that listeners meet an animal that has its entry.
        data.SetEntry(entry);
        _critter.SetTame();
        EventManager<Animal.AddedEvent>.Invoke(new(SceneObject));

        // An animal that cannot be released comes with a place of its own.
        if (data.Breed.IsUndeletable)
        {
            _companionManager.AddSlot();
            yield return null;
        }

        // With no active companion the answer is yes without asking. Otherwise null means not
        // answered yet, and the wait below lasts until a button sets it.
        bool? comesAlong = User.Companions.Active is null ? true : null;
        if (comesAlong is null)
        {
            AskIfItComesAlong(answer => comesAlong = answer);
            yield return Wait.Until(() => comesAlong is not null);
        }

        if (comesAlong == true)
        {
            _companionManager.SetActive(entry);
            _companionFactoryManager.SpawnActiveCompanion();
        }

        SceneObject.Destroy();
    }

    /// <summary>
    /// Both buttons must answer, and the back button must not close the dialogue, or CoAdd would
    /// wait on without end and the critter would stay in the scene.
    /// </summary>
    private void AskIfItComesAlong(Action<bool> answer) => DialogueManager.AskQuestion(
        new LocalizationKey(LocalizationEnum.WILD_COMPANION_TITLE).Text,
        new LocalizationKey(LocalizationEnum.WILD_COMPANION_QUESTION).Text,
        new LocalizationKey(LocalizationEnum.APP_NO).Text,
        new LocalizationKey(LocalizationEnum.APP_YES).Text,
        onRedButton: () => answer(false),
        onGreenButton: () => answer(true),
        closeOnBackButton: false);
}
