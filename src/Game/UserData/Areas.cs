namespace Bramblemane.Game;

/// <summary>Where the player may travel, by scene id.</summary>
public sealed class AreasModel
{
    [IdOf(typeof(SceneAsset))]
    public List<string> Unlocked = [];

    /// <summary>Empty for a player who has not ridden out yet.</summary>
    [IdOf(typeof(SceneAsset))]
    public string Latest = "";

    /// <summary>None to begin at the entrance.</summary>
    public Stop? LatestStop;

    /// <summary>Where in a place the player stopped playing.</summary>
    public sealed class Stop
    {
        public Vector3 Position;

        /// <summary>In degrees, clockwise seen from above.</summary>
        public float Facing;
    }
}

public class AreasView(AreasModel model)
{
    /// <summary>Where the player is, or was when the game ended.</summary>
    public SceneAsset? Latest => Assets.AllOf<SceneAsset>().FirstOrDefault(scene => scene.Id == Model.Latest);

    public AreasModel.Stop? LatestStop => Model.LatestStop;

    protected AreasModel Model { get; } = model;

    public bool IsUnlocked(SceneAsset scene) => Model.Unlocked.Contains(scene.Id);

    /// <summary>The player may go there, by a signpost or by the map.</summary>
    public bool IsOpen(SceneAsset scene) => scene.AvailableOnStart || IsUnlocked(scene);
}

/// <summary>Opens and closes places for the player.</summary>
public sealed class AreasController(AreasModel model, DataMonitor monitor) : AreasView(model)
{
    /// <summary>The place that the map of the country shows as new when it opens next.</summary>
    public SceneAsset? SceneToPromote { get; set; }

    public void SetLatest(SceneAsset scene)
    {
        if (Model.Latest != scene.Id)
        {
            Model.Latest = scene.Id;
            SetLatestStop(null);
        }
    }

    public void SetLatestStop(AreasModel.Stop? stop)
    {
        Model.LatestStop = stop;
        monitor.SetChanged();
    }

    /// <summary>False when the place was open already.</summary>
    public bool Unlock(SceneAsset scene)
    {
        if (IsUnlocked(scene))
        {
            return false;
        }

        Model.Unlocked.Add(scene.Id);
        monitor.SetChanged();
        SceneToPromote = scene;
        EventManager<Areas.UnlockedEvent>.Invoke(new(scene));
        return true;
    }

    /// <summary>False when the place was not open.</summary>
    public bool Lock(SceneAsset scene)
    {
        if (!Model.Unlocked.Remove(scene.Id))
        {
            return false;
        }

        monitor.SetChanged();
        if (SceneToPromote == scene)
        {
            SceneToPromote = null;
        }

        return true;
    }
}
