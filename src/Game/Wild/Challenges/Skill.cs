namespace Bramblemane.Game;

/// <summary>Something an animal is good at; it may contain a lesser skill, which may contain another.</summary>
public sealed class Skill : IdentifiedAsset
{
    public SkillType Type;

    [Acyclic]
    public Skill? ChildSkill;

    [Authored]
    private WeakSprite? _icon;

    [Authored]
    private LocalizationKey? _localizedName;

    [Authored]
    private LocalizationKey? _localizedDescription;

    public Sprite? Icon => _icon?.Sprite;

    public string LocalizedName => _localizedName?.Text ?? "";

    public string LocalizedDescription => _localizedDescription?.Text ?? "";

    /// <summary>Whether an animal with <paramref name="otherSkill"/> can do what this one takes.</summary>
    public bool CheckSkill(Skill? otherSkill)
    {
        for (var current = otherSkill; current is not null; current = current.ChildSkill)
        {
            if (current == this)
            {
                return true;
            }
        }

        return false;
    }

    protected override void Check(ContentCheck check) =>
        check.Require(Type != SkillType.Undefined, nameof(Type), "Skill type is undefined.");
}

public enum SkillType
{
    Undefined,
    Talent,
    Rune,
    Pet,
    NoSkillOrRune = 100000,
}
