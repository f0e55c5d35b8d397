namespace Bramblemane.Game;

/// <summary>A container with loot; its weights say how rare the loot may be.</summary>
public sealed class AssetDBContainerComponent : AssetDBEntryComponent
{
    public ContainerWeightPerRarity[] ContainerWeightPerRarities = [];

    public sealed class ContainerWeightPerRarity
    {
        public float ContainerWeight;

        public ItemRarityType Rarity;
    }
}

public enum GridObjectType
{
    None,
    Blocker,
    Debris,
    Placeable,
    House,
}

/// <summary>Something that stands on the homestead.</summary>
public sealed class AssetDBGridObjectComponent : AssetDBEntryComponent
{
    public GridObjectType Type;
}

/// <summary>An item that comes with a level of harmony.</summary>
public sealed class AssetDBHarmonyComponent : AssetDBEntryComponent
{
    [Required]
    public Harmony? Harmony;

    public int AvailableAtHarmonyLevel;
}

/// <summary>Stands for one kind of skill challenge.</summary>
public sealed class AssetDBSkillChallengeComponent : AssetDBEntryComponent
{
    public SkillGateType ChallengeType;
}
