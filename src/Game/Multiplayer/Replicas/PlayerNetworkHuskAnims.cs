namespace Bramblemane.Game;

/// <summary>Animates a friend's rider at the pace of whatever carries it.</summary>
public sealed class PlayerNetworkHuskAnims : CharacterAnimsBase
{
    [Sibling]
    private PlayerNetworkHuskHorse _horse = null!;

    [Sibling]
    private CharacterMover _mover = null!;

    protected override float PlayerSpeedBy01 => (_horse.MountedHorse?.Mover ?? _mover).SpeedBy01;
}
