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

            if (eaten.Day == _gameTimeManager.Day)
            {
                bush.DisableThornBush();
            }
            else
            {
                bush.EnableThornBush();
                spawns.RemoveThornBushSpawnData(bush.Id);
            }
        }
    }

    protected override void OnStart()
    {
        this.Inject();
        this.Listen<GameTimeOfDay.ChangedEvent>(OnGameTimeOfDayChanged);

        // The authors' tools let an area stand without anybody playing.
        if (_userManager.LocalUser.IsLoaded)
        {
            UpdateSpawns();
        }
    }

    private void OnGameTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        if (changed.ToDayTime)
        {
            UpdateSpawns();
        }
    }
}
