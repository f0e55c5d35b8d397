namespace Bramblemane.Game;

/// <summary>A place as the player knows it, and what awaits the player there.</summary>
public sealed class SceneAsset : IdentifiedAsset
{
    /// <summary>The name in reports and in saved spawns; some rules of the game ask for it.</summary>
    [Required]
    public string AnalyticsName = "";

    /// <summary>The first is loaded first and stays the active one; later places may be left empty.</summary>
    [Required]
    public SceneLinkAsset?[] Scenes = [];

    public bool AvailableOnStart;

    public bool AvailableInMultiplayer;

    public bool SpawnPlayerActiveHorse;

    public bool SpawnPlayerActiveCompanion;

    public bool IsStable;

    /// <summary>The player arrives in the saddle.</summary>
    public bool RideOnSpawn;

    public bool PlayerMountDisallowed;

    public bool PlayerCompanionDisallowed;

    public bool FlashButtonOnUnlock = true;

    public HUDHandle? HUD;

    public HUD.State SceneDefaultHudState;

    public OverWorldMapData OverWorldMap = new();

    public LevelMapKind LevelMap;

    public bool ShowSidekick;

    [Authored]
    private LocalizationKey? _humanName;

    public enum LevelMapKind
    {
        /// <summary>Its map shows only where the player has been.</summary>
        Fogged,
        Clear,
        None,
    }

    public SceneLinkAsset MainScene => Scenes[0]!;

    public string HumanName => _humanName?.Text ?? "";

    protected override void Check(ContentCheck check)
    {
        check.Require(Scenes is [not null, ..], nameof(Scenes), "must begin with the main scene");
        check.Require(!RideOnSpawn || SpawnPlayerActiveHorse, nameof(RideOnSpawn), "needs the horse to be there");
        foreach (var problem in Scenes.Skip(1).Select(link => link?.FindProblemOnTop()).OfType<string>())
        {
            check.Problem(nameof(Scenes), problem);
        }
    }

    /// <summary>How the place is shown on the map of the whole country.</summary>
    public sealed class OverWorldMapData
    {
        public bool CanTravelTo = true;

        public bool OnlyShowWhenSceneLoaded;
    }
}
