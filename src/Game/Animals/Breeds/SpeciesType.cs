namespace Bramblemane.Game;

/// <summary>What an animal is, where the rules of the game differ by kind.</summary>
public enum SpeciesType
{
    Undefined,
    Horse,
    Alpaca,
    Critter,
}
