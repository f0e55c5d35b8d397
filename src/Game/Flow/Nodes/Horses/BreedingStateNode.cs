namespace Bramblemane.Game;

/// <summary>Whether one of the player's horses has come that far on its way from breeding to grown horse.</summary>
public sealed class BreedingStateNode : FlowBaseNode
{
    private readonly Injected<HorseManager> _horseManager = new();

    public HorseManager.DevelopmentState FoalState;

    [Output]
    public bool IsState => Foal is not null;

    /// <summary>The id of its entry, which is not its animal id; 0 when there is none.</summary>
    [Output]
    public int Id => Foal?.Id ?? 0;

    private HorseEntry? Foal => _horseManager.Required.GetBreedingFoalModel(FoalState);
}
