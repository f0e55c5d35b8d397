namespace Bramblemane.Game;

/// <summary>One of the player's own horses; made while playing, never written.</summary>
public sealed class HorseIdActorProfile : ActorProfile
{
    public int HorseId { get; set; }

    public static HorseIdActorProfile NewEntry(int horseId) => new() { HorseId = horseId };
}
