/*
 * Runs the filter over the player's animal ids at each read, so results follow the current
 * animals. Amount and Has accept an empty result, while the id outputs throw on it.
 */
namespace Bramblemane.Game;

/// <summary>The player's own animals that fit a description.</summary>
public sealed class AnimalSelectNode : FlowBaseNode
{
    public AnimalFilterNode? Filter;

    [Output]
    public int Amount => Select().Length;

    [Output]
    public bool Has => Amount > 0;

    [Output]
    public int RandomAnimalId => Chance.Source.GetItems(EveryAnimalId, 1)[0];

    [Output]
    public int[] EveryAnimalId =>
        Select() is { Length: > 0 } ids ? ids : throw NodeError("Cant get a random animal id from a empty list.");

    /// <summary>
    /// A missing id list counts as empty, and without a filter every id is kept.
    /// </summary>
    private int[] Select() =>
        [.. (User.Animals.AnimalIds ?? []).Where(id => Filter?.RunFilter(id) != false)];
}
