namespace Bramblemane.Game;

/// <summary>The harmony tab of the game menu: one row for each track.</summary>
[OnRectangle]
public sealed class HerdsGameMenu : Component
{
    [Authored]
    [Required]
    private Transform _content = null!;

    [Authored]
    [Required]
    private Template _templateHarmonyTrack = null!;

    /// <summary>Shown when there is no track.</summary>
    [Authored]
    [Required]
    private SceneObject _description = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    protected override void OnStart()
    {
        foreach (var harmony in _horseManager.Harmonies)
        {
            _templateHarmonyTrack.Instantiate(_content).Require<HarmonyTrack>().Setup(harmony);
        }

        _description.ActiveSelf = _horseManager.Harmonies.Count == 0;
    }
}
