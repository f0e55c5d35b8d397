/*
 * Keeps one thief id per spawner, reused while its saved data is current and otherwise drawn by
 * weight from the rows of its table. The id is settled first; the callback given to
 * UpdateSpawnPoint then saves it and puts the thief in place, or nothing.
 */
namespace Bramblemane.Game;

/// <summary>Lets a thief, or nobody, wait at one of its positions for a day.</summary>
public sealed class TreatThiefSpawner : TweakTableSpawner
{
    [Authored]
    private int _table = 1;

    [Required, Authored]
    private TreatThiefDB _treatThiefDB = null!;

    public override Rgba GizmoColor => new(1, 0.5f, 0);

    public override SpawnsModel.SpawnData? SpawnData => User.Spawns.GetTreatThiefData(this)?.SpawnData;

    protected override void UpdateSpawns(bool ignoreOutsideCameraFrustumCheck)
    {
        var id = HasCurrentSpawnData(SpawnData) ? User.Spawns.GetTreatThiefData(this)!.Id : DrawThiefId();
        // A point already occupied is kept; only without one is a point picked at random.
        var point = OccupiedPoint ?? SpawnPoints[Chance.Source.Next(SpawnPoints.Count)];
        UpdateSpawnPoint(point, ignoreOutsideCameraFrustumCheck, () =>
        {
            User.Spawns.SetSpawnedTreatThief(this, id, Day, IsDayTime);
            point.SpawnedObject = _treatThiefDB.IsNothingObject(id) ? null : _treatThiefDB.Get(id)?.Template?.Instantiate(point.Transform);
        });
    }

    /// <summary>A level without rows takes those of the nearest one below it.</summary>
    private string DrawThiefId()
    {
        var rows = Array.FindAll(Tweaktable.StaticTreatThivesSpawnsSpringFields, row => row.Weight > 0 && row.Id.Length > 0 && row.Table == _table);
        for (var level = User.Harmonies.Level(Herd); level >= 0; level--)
        {
            // Rows of level 0 fit every level, so the search steps down only in a table without
            // them: with rows for 1 and 4, level 3 ends at those of 1.
            if (Array.FindAll(rows, row => row.Level == 0 || row.Level == level) is { Length: > 0 } fitting)
            {
                return Weighter.Weigh(fitting, row => row.Weight)!.Id;
            }
        }

        return _treatThiefDB.NothingObject!.Id;
    }
}
