/*
 * Routes a currency change to the port of its kind without looking at its size or direction; a
 * type other than soft or hard fires nothing.
 */
namespace Bramblemane.Game;

/// <summary>The player has more or less money.</summary>
public sealed class EventCurrencyChangedNode : FlowBaseEventManagerNode<Player.CurrencyChangedEvent>
{
    public RunnerOutput OnSoft;
    public RunnerOutput OnHard;

    protected override void HandleEvent(Player.CurrencyChangedEvent ev)
    {
        switch (ev.Type)
        {
            case CurrencyType.Soft:
                ExecutePort(OnSoft);
                break;
            case CurrencyType.Hard:
                ExecutePort(OnHard);
                break;
        }
    }
}
