namespace Bramblemane.Game;

/// <summary>A breed of horses or alpacas.</summary>
public sealed class HorseBreed : MountBreed
{
    /// <summary>The breed whose genes, and so whose looks, it shares.</summary>
    [Acyclic]
    public HorseBreed? ParentDefinition;

    /// <summary>The model of a grown one.</summary>
    [Required]
    public Template? Template;

    [Required]
    public Template? FoalTemplate;

    public int PointsReputation => SpeciesTierData.ReputationPoints;

    public override DNACreator? DNACreator => ParentDefinition is null ? base.DNACreator : ParentDefinition.DNACreator;

    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        check.Require(DNACreator is not null, nameof(DNACreator), "is required, here or in its parent");
    }
}
