namespace Bramblemane.Game;

/// <summary>Animates the player, on foot or in the saddle.</summary>
public sealed class PlayerAnims : CharacterAnimsBase
{
    private PlayerController? _controller;

    protected override float PlayerSpeedBy01 => _controller?.SpeedBy01 ?? 0;

    protected override void OnWake() => _controller = Get<PlayerController>();
}
