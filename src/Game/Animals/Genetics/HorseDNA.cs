namespace Bramblemane.Game;

/// <summary>One thing that a horse can inherit.</summary>
public sealed class HorseGene : DataAsset
{
    /// <summary>Shows when one parent gave it; others only when both did.</summary>
    public bool Dominant;
}

/// <summary>The order in which strands of DNA are written. Saved horses depend on it: genes are only ever added at the end.</summary>
public sealed class HorseGeneCollection : DataAsset
{
    public HorseGene[] Genes = [];
}

/// <summary>Draws the DNA of new horses.</summary>
public sealed class DNACreator : DataAsset
{
    [Required]
    public HorseGeneCollection? GeneCollection;

    /// <summary>In the order of the collection.</summary>
    [Required]
    public HorseGeneCreatorContainer[] AvailableGenes = [];

    public HorseGeneExpression BodyGeneExpression = new();

    public HorseGeneExpression EyesGeneExpression = new();

    public HorseGeneExpression ManeGeneExpression = new();

    public HorseGeneExpression TailGeneExpression = new();

    public HorseDNAPair GenerateDNA()
    {
        var (strand1, strand2) = (new bool[AvailableGenes.Length], new bool[AvailableGenes.Length]);
        for (var gene = 0; gene < AvailableGenes.Length; gene++)
        {
            strand1[gene] = Chance.Source.NextSingle() < AvailableGenes[gene].Probability;
            strand2[gene] = Chance.Source.NextSingle() < AvailableGenes[gene].Probability;
        }

        return new HorseDNAPair(strand1, strand2);
    }

    public float GeneProbability(HorseGene gene) => AvailableGenes.FirstOrDefault(chance => chance.Gene == gene)?.Probability ?? 0;

    protected override void Check(ContentCheck check)
    {
        check.Require(
            GeneCollection is null || AvailableGenes.Select(chance => chance.Gene).SequenceEqual(GeneCollection.Genes),
            nameof(AvailableGenes),
            "must be the genes of the collection, in its order");
        const string Incomplete = "must have a look for every combination of its genes, all of which the collection knows";
        check.Require(BodyGeneExpression.IsComplete(GeneCollection), nameof(BodyGeneExpression), Incomplete);
        check.Require(EyesGeneExpression.IsComplete(GeneCollection), nameof(EyesGeneExpression), Incomplete);
        check.Require(ManeGeneExpression.IsComplete(GeneCollection), nameof(ManeGeneExpression), Incomplete);
        check.Require(TailGeneExpression.IsComplete(GeneCollection), nameof(TailGeneExpression), Incomplete);
    }
}

/// <summary>A gene, and how likely one strand of a new horse carries it.</summary>
public sealed class HorseGeneCreatorContainer
{
    [Required]
    public HorseGene? Gene;

    public float Probability;
}

/// <summary>What a horse inherited: a strand from each parent, with a 1 for every gene that the strand carries.</summary>
public sealed class HorseDNAPair
{
    public const char Positive = '1';
    public const char Negative = '0';

    [Authored]
    private string _dna1 = "";

    [Authored]
    private string _dna2 = "";

    public HorseDNAPair(string dna1, string dna2)
    {
        _dna1 = dna1;
        _dna2 = dna2;
    }

    public HorseDNAPair(bool[] rna1, bool[] rna2)
        : this(Write(rna1), Write(rna2))
    {
    }

    private HorseDNAPair()
    {
    }

    public string DNA1 => _dna1;

    public string DNA2 => _dna2;

    public bool GeneExpression(HorseGeneCollection geneCollection, HorseGene gene)
    {
        var index = Array.IndexOf(geneCollection.Genes, gene);
        return gene.Dominant
            ? IsPositive(DNA1, index) || IsPositive(DNA2, index)
            : IsPositive(DNA1, index) && IsPositive(DNA2, index);
    }

    /// <summary>Horses born before a gene was known do not carry it.</summary>
    public static bool IsPositive(string dna, int geneIndex) => (uint)geneIndex < (uint)dna.Length && dna[geneIndex] == Positive;

    private static string Write(bool[] strand) => string.Concat(strand.Select(isCarried => isCarried ? Positive : Negative));
}
