namespace Bramblemane.Game;

/// <summary>A breed of horses or alpacas.</summary>
public sealed class HorseBreed : MountBreed
{
    /// <summary>The breed whose genes, and so whose looks, it shares.</summary>
    [Acyclic]
    public HorseBreed? ParentDefinition;

    [Required, Authored]
    private WeakTemplate? _template;

    [Required, Authored]
    private WeakTemplate? _foalTemplate;

    /// <summary>The model of a grown one.</summary>
    public Template? Template => _template?.Template;

    public Template? FoalTemplate => _foalTemplate?.Template;

    /// <summary>An animal that one keeps for good is the only one of its kind: its foals are of the breed that it varies.</summary>
    public HorseBreed BreedOfFoals => IsUndeletable ? ParentDefinition! : this;

    public int PointsReputation => SpeciesTierData.ReputationPoints;

    public override DNACreator? DNACreator => ParentDefinition is null ? base.DNACreator : ParentDefinition.DNACreator;

    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        check.Require(DNACreator is not null, nameof(DNACreator), "is required, here or in its parent");
        check.Require(!IsUndeletable || ParentDefinition is not null, nameof(ParentDefinition), "is required, since foals must be able to leave");
    }
}
