namespace Bramblemane.Game;

/// <summary>Beside a spawner: its horse always has these genes.</summary>
public sealed class HorseDNAOverride : Component, IChecksContent
{
    [Required]
    public HorseGeneCollection? HorseGeneCollection;

    /// <summary>Whether the strand carries each gene, in the order of the collection.</summary>
    public bool[] Dna1 = [];

    public bool[] Dna2 = [];

    /// <summary>Genes that are not mentioned are not carried.</summary>
    public HorseDNAPair DNAPair => new(Fit(Dna1), Fit(Dna2));

    private int GeneCount => HorseGeneCollection?.Genes.Length ?? 0;

    public void CheckContent(Action<string, string> report)
    {
        if (Math.Max(Dna1.Length, Dna2.Length) > GeneCount)
        {
            report(Dna1.Length > GeneCount ? nameof(Dna1) : nameof(Dna2), "names more genes than the collection has");
        }
    }

    private bool[] Fit(bool[] strand) => [.. Enumerable.Range(0, GeneCount).Select(gene => strand.ElementAtOrDefault(gene))];
}

/// <summary>Beside a spawner: its horse is always met doing this.</summary>
public sealed class HorseSpawnStateOverride : Component
{
    [Authored]
    public HorseFSM.AIStates State { get; private set; }
}

/// <summary>Beside a spawner: its horse is first met here.</summary>
public sealed class HorseSpawnOverride : Component
{
    [Authored]
    [Required]
    public SpawnPosition? SpawnPoint { get; private set; }
}
