namespace Bramblemane.Game;

/// <summary>How one part of a horse looks, for every combination of the genes that decide it.</summary>
public sealed class HorseGeneExpression
{
    public HorseGene[] Genes = [];

    /// <summary>The first for none of the genes, then each gene counts double the one before: none, A, B, A and B.</summary>
    public WeakTemplate?[] Value = [];

    public Template? GetData(HorseGeneCollection geneCollection, HorseDNAPair dnaPair)
    {
        var index = 0;
        for (var gene = 0; gene < Genes.Length; gene++)
        {
            if (dnaPair.GeneExpression(geneCollection, Genes[gene]))
            {
                index |= 1 << gene;
            }
        }

        return Value.ElementAtOrDefault(index)?.Template;
    }

    public Template?[] GetUniqueTemplates() => [.. Value.Select(look => look?.Template).Distinct()];

    internal bool IsComplete(HorseGeneCollection? collection) =>
        Value.Length == 1 << Genes.Length && Genes.All(gene => collection?.Genes.Contains(gene) == true) && (Genes.Length == 0 || !Value.Contains(null));
}
