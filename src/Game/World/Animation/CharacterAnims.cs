namespace Bramblemane.Game;

/// <summary>Animates people who walk by themselves, or stand for good.</summary>
public sealed class CharacterAnims : CharacterAnimsBase
{
    private CharacterMover? _mover;

    protected override float PlayerSpeedBy01 => _mover?.SpeedBy01 ?? 0;

    protected override void OnWake() => _mover = Get<CharacterMover>();
}
