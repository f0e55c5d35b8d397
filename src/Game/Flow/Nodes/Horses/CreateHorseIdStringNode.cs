namespace Bramblemane.Game;

/// <summary>The placeholder that a line of dialogue turns into the name of one of the player's horses.</summary>
public sealed class CreateHorseIdStringNode : AnimalIdNode
{
    [Output]
    public string Output => $"{{horseId={GetHorseId()}}}";
}
