/*
 * Runs OnEvent for a mark at the chosen position over a fitting animal.
 */
namespace Bramblemane.Game;

/// <summary>A mark shows where the animal grows afraid.</summary>
public sealed class EventAnimalScaredIndicatorPopupNode : AnimalFilterEventNode<Animal.AnimalScaredIndicatorPopupEvent>
{
    public IndicatorAlignment Alignment = IndicatorAlignment.Any;

    public RunnerOutput OnEvent;

    /// <summary>
    /// The numbers are compared with the event's IndicatorIndex, so Right answers to index 2 only;
    /// Any is tested before that comparison.
    /// </summary>
    public enum IndicatorAlignment
    {
        Left = 0,
        Center = 1,
        Right = 2,
        Any = 1000,
    }

    protected override void HandleEvent(Animal.AnimalScaredIndicatorPopupEvent ev)
    {
        if ((Alignment == IndicatorAlignment.Any || (int)Alignment == ev.IndicatorIndex) && IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}
