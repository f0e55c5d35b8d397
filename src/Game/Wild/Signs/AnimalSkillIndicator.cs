namespace Bramblemane.Game;

/// <summary>Shows a skill's mark above a horse: the rune of a wild one, and what a gate asks of the one that is ridden into it.</summary>
public sealed class AnimalSkillIndicator : Component
{
    private Horse _animal = null!;

    [Authored]
    [Required]
    private SceneObject _visualComponent = null!;

    [Authored]
    [Required]
    private SpriteRenderer _indicatorRenderer = null!;

    /// <summary>How opaque the mark is at the values 0 and 1.</summary>
    [Authored]
    private float _minStrength;

    [Authored]
    private float _maxStrength = 1;

    [Authored]
    private Rgba _indicatorColor = Rgba.White;

    public void Setup(Sprite? icon)
    {
        _visualComponent.ActiveSelf = icon is not null;
        _indicatorRenderer.Sprite = icon;
        SetValue(1);
    }

    public void SetValue(float value) =>
        _indicatorRenderer.Colour = _indicatorColor with { A = float.Lerp(_minStrength, _maxStrength, Math.Clamp(value, 0, 1)) };

    protected override void OnWake()
    {
        _animal = SceneObject.RequireInParents<Horse>();
        this.Listen<Player.PlayerInSkillGateToggleEvent>(OnSkillGate);
        this.Listen<Animal.ToggleBefriending>(OnToggleBefriending);
    }

    protected override void OnStart() => ShowRune();

    private void ShowRune() =>
        Setup(_animal is { IsWild: true, FSM.CurrentState: not (HorseFSM.AIStates.Tame or HorseFSM.AIStates.Docile) }
            && _animal.HorseData.Data?.Skill is { Type: SkillType.Rune } rune ? rune.Icon : null);

    /// <summary>The rider may get off before leaving the gate.</summary>
    private void OnSkillGate(Player.PlayerInSkillGateToggleEvent toggled)
    {
        if (!_animal.IsWild)
        {
            var isAsked = toggled is { InSkillGate: true, SkillGate.CanActivateChallenge: true } && GameLevel.Instance?.Player?.Horse.MountedHorse == _animal;
            Setup(isAsked ? toggled.SkillGate.RequiredSkill?.Icon : null);
        }
    }

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        if (toggled.Animal != _animal)
        {
            return;
        }

        if (toggled.Befriending)
        {
            Setup(null);
        }
        else
        {
            ShowRune();
        }
    }
}
