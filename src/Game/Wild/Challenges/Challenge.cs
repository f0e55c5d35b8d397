namespace Bramblemane.Game;

/// <summary>A place in the world that only an animal with a certain skill can pass.</summary>
public abstract class Challenge : Component
{
    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Sibling]
    private PersistentId _persistentId = null!;

    [Authored]
    private ChallengeIndicator? _indicator;

    /// <summary>Offers another of the player's animals when the present one cannot do it.</summary>
    [Authored]
    private Switcher? _skillSwitcher;

    /// <summary>It shows nothing to those who cannot pass it as they are.</summary>
    [Authored]
    private bool _onlyEnableWithCorrectSkill;

    /// <summary>It stays locked until this is true.</summary>
    [Authored]
    private StorageParameterBool? _isUnlockedParameter;

    [Authored]
    private bool _locked;

    private bool _isPlayerNear;

    public abstract SkillGateType Type { get; }

    [Authored]
    [Required]
    public Skill RequiredSkill { get; private set; } = null!;

    /// <summary>It is part of a way, so it is there also on days on which no reward is dealt to it.</summary>
    [Authored]
    public bool StaysWithoutReward { get; private set; }

    public string Id => _persistentId.Id.ToString();

    public bool Locked
    {
        get => _locked || IsUsedUp || (_isUnlockedParameter is not null && !_storageParametersManager.GetValueOrDefault(_isUnlockedParameter));
        set => _locked = value;
    }

    /// <summary>Whether the player can pass, if need be with another animal.</summary>
    public bool CanActivateChallenge => CanCurrentSetupActivateChallenge() || _skillSwitcher?.CanSwitchTo(RequiredSkill) == true;

    [Authored]
    [Required]
    protected ChallengeActivator Activator { get; private set; } = null!;

    /// <summary>Hands out what the gate guards.</summary>
    [Authored]
    protected RewardGiver? RewardGiver { get; private set; }

    /// <summary>Locks a gate that can be passed only once.</summary>
    protected bool IsUsedUp { get; set; }

    protected GameLevel Level => _gameLevel;

    /// <summary>Whether the animal that the player is with can do it.</summary>
    public abstract bool CanCurrentSetupActivateChallenge();

    /// <summary>Takes what a spawner has dealt to it, if anything. A new reward opens a gate that was used up.</summary>
    public void Guard(AssetDBEntryAsset? reward, Action onGiven)
    {
        SceneObject.ActiveSelf = reward is not null || StaysWithoutReward;
        var giver = SceneObject.GetInChildren<RewardGiver>(inactiveToo: true);
        giver?.ClearReward();
        if (reward is not null)
        {
            giver?.Setup(reward, onGiven);
            Reopen();
        }
    }

    public void TryToActivateChallenge()
    {
        if (Locked)
        {
            return;
        }

        if (CanCurrentSetupActivateChallenge())
        {
            ActivateChallenge();
            EventManager<Player.PlayerActivatedSkillGateEvent>.Invoke(new(this));
        }
        else
        {
            _skillSwitcher?.PromptSwitchTo(RequiredSkill, TryToActivateChallenge);
        }
    }

    public void DisableChallenge()
    {
        SetIndicatorState(ChallengeIndicator.PassState.OutOfRange);
        Activator.Active = false;
    }

    public void SetIndicatorState(ChallengeIndicator.PassState state) => _indicator?.SetupIndicator(state, RequiredSkill);

    internal bool IsPlayer(Collider other) => other.SceneObject == _gameLevel.Player?.SceneObject;

    internal void OnPlayerEntered()
    {
        _isPlayerNear = true;
        Offer();
    }

    /// <summary>An area that was switched off and on again around the player is not entered anew.</summary>
    internal void OnPlayerStays()
    {
        if (!_isPlayerNear)
        {
            OnPlayerEntered();
        }
    }

    internal void OnPlayerLeft()
    {
        _isPlayerNear = false;
        DisableChallenge();
        EventManager<Player.PlayerInSkillGateToggleEvent>.Invoke(new(this, InSkillGate: false));
    }

    /// <summary>An area that is switched off around the player is never left.</summary>
    internal void OnAreaGone()
    {
        if (_isPlayerNear)
        {
            OnPlayerLeft();
        }
    }

    protected abstract void ActivateChallenge();

    /// <summary>Also for a player who has stayed before a gate that was used up.</summary>
    protected void Reopen()
    {
        if (!IsUsedUp)
        {
            return;
        }

        IsUsedUp = false;
        if (_isPlayerNear)
        {
            Offer();
        }
    }

    protected override void OnStart() => DisableChallenge();

    private void Offer()
    {
        if (Locked || (_onlyEnableWithCorrectSkill && !CanCurrentSetupActivateChallenge()))
        {
            return;
        }

        SetIndicatorState(CanActivateChallenge ? ChallengeIndicator.PassState.CanPass : ChallengeIndicator.PassState.CantPass);
        Activator.Active = true;
        EventManager<Player.PlayerInSkillGateToggleEvent>.Invoke(new(this, InSkillGate: true));
    }
}
