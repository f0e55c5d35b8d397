namespace Bramblemane.Game;

/// <summary>Gives the player a horse with a fixed name.</summary>
public sealed class GiveHorseNode : FlowRunnerNode
{
    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<BefriendingManager> _befriendingManager = new();

    [Required]
    public HorseBreed? Breed;

    public string HorseName = "Flownodes Horse";

    /// <summary>It has them from both parents, so that they show, and no others. Where none are named, chance decides.</summary>
    public HorseGene[] Genes = [];

    /// <summary>Makes room for it too: a horse without a place is owned, but not shown in the herd.</summary>
    public bool GiveSlot;

    [RunnerInput]
    public void OnRun()
    {
        User.Horses.Add(_horseManager.Required.GenerateHorseModel(Breed!, ChooseDNA()), HorseName, isNew: true, AnimalSourceType.Given);
        if (GiveSlot)
        {
            _befriendingManager.Required.AddMountSlot();
        }
    }

    private HorseDNAPair ChooseDNA()
    {
        var creator = Breed!.DNACreator!;
        if (Genes.Length == 0)
        {
            return creator.GenerateDNA();
        }

        var strand = Array.ConvertAll(creator.GeneCollection!.Genes, Genes.Contains);
        return new HorseDNAPair(strand, strand);
    }
}
