/*
 * Reads the genes from the sibling HorseData and hands the matching looks to the model's
 * HorseParts. This happens on waking, so HorseData must have woken before; CreateDNAExpressions
 * can be called again later.
 */
namespace Bramblemane.Game;

/// <summary>Gives a horse's model the parts and colours that its genes say.</summary>
public sealed class HorseDisplay : Component
{
    private HorseData? _horseData;

    public void CreateDNAExpressions()
    {
        // Without data, parts or a DNA creator the model keeps its look.
        if (_horseData is not { Data: { } data, Parts: { } parts } || data.Breed.DNACreator is not { } creator)
        {
            return;
        }

        var genes = creator.GeneCollection!;
        var dna = data.Model.HorseDNAPair;
        parts.SetBody(creator.BodyGeneExpression.GetData(genes, dna));
        parts.SetEyes(creator.EyesGeneExpression.GetData(genes, dna));
        // Tack needs an owner's entry, so wild horses show none.
        parts.ShowTack(data.Entry is not null && data.Breed.SpeciesType == SpeciesType.Horse);
        // Alpacas get only body and eyes.
        if (data.Breed.SpeciesType == SpeciesType.Alpaca)
        {
            return;
        }

        parts.SetMane(creator.ManeGeneExpression.GetData(genes, dna));
        parts.SetTail(creator.TailGeneExpression.GetData(genes, dna));
        parts.ColourHair();
    }

    protected override void OnWake()
    {
        _horseData = Get<HorseData>();
        CreateDNAExpressions();
    }
}
