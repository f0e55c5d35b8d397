/*
 * Mounts the player on an owned horse when it is activated. OnStart must run first, since it
 * injects the managers and finds the horse that the other members read.
 */
namespace Bramblemane.Game;

/// <summary>Lets the player get on an owned horse.</summary>
public sealed class NPCAgentHorse : NPCAgent
{
    private Horse _horse = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    public override bool CanNavigateTo => !_horse.IsWild;

    public override bool CanActivate => !_horse.IsWild && _horse.CanMount;

    public override InteractionType InteractionType => InteractionType.Talk;

    public override void Activate()
    {
        // Checked here because CanActivate does not ask about foals.
        if (_horse.IsWild || _horseManager.IsFoal(_horse.HorseData.Data?.Entry))
        {
            return;
        }

        _gameLevel.Player?.Horse.Mount(_horse);
    }

    protected override void OnStart()
    {
        base.OnStart();
        this.Inject();
        _horse = Get<Horse>()!;
    }
}
