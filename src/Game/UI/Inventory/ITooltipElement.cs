namespace Bramblemane.Game;

/// <summary>An element of a list that can describe itself to a <see cref="TooltipHandler"/>.</summary>
public interface ITooltipElement
{
    string GetHeader();

    string GetBody();
}
