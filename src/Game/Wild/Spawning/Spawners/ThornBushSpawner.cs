namespace Bramblemane.Game;

/// <summary>Keeps the thorn bushes below it away for the day on which they were eaten, and lets them grow back with the next.</summary>
public sealed class ThornBushSpawner : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    public void UpdateSpawns()
    {
        var spawns = _userManager.LocalUser.Spawns;
        foreach (var bush in SceneObject.GetAllInChildren<ThornChallenge>().ToArray())
        {
            if (spawns.ThornBushSpawners.FirstOrDefault(record => record.SpawnerGUID == bush.Id) is not { } eaten)
            {
                continue;
            }

            if (eaten.Day != _gameTimeManager.Day && TryGrowBack(bush))
            {
                spawns.RemoveThornBushSpawnData(bush.Id);
            }
            else
            {
                bush.DisableThornBush();
            }
        }
    }

    protected override void OnStart()
    {
        this.Listen<GameTimeOfDay.ChangedEvent>(OnGameTimeOfDayChanged);

        // The authors' tools load areas without a player.
        if (_userManager.LocalUser.IsLoaded)
        {
            UpdateSpawns();
        }
    }

    /// <summary>A bush that would shut the player in waits for another morning, or another visit.</summary>
    private static bool TryGrowBack(ThornChallenge bush)
    {
        const float Before = 3;
        var wasFree = IsFree();
        bush.EnableThornBush();
        return !wasFree || IsFree();

        bool IsFree() =>
            GameLevel.Instance?.Player is { } player && Navigation.CanReach(player.Transform.Position, bush.Transform.ToWorld(new Vector3(0, 0, -Before)));
    }

    private void OnGameTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        if (changed.ToDayTime)
        {
            UpdateSpawns();
        }
    }
}
