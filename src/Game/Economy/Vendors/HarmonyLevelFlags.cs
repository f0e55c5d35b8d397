/*
 * Turns harmony levels into stored flags: one pass over the whole table at start, and another
 * after each level change, sets every flag whose level is reached. Flags are only raised here, so
 * repeating a pass is harmless.
 */
namespace Bramblemane.Game;

/// <summary>Raises the flags at which shops have more to sell, each for a level of one harmony.</summary>
public sealed class HarmonyLevelFlags : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Authored]
    private Dictionary<Harmony, Dictionary<int, StorageParameterBool>> _flags = [];

    protected override void OnStart()
    {
        RaiseReached();
        this.Listen<Harmony.LevelChangedEvent>(OnLevelChanged);
    }

    private void OnLevelChanged(Harmony.LevelChangedEvent changed) => RaiseReached();

    private void RaiseReached()
    {
        // A user that is not loaded gives an empty table, so nothing is raised until a later level
        // change.
        foreach (var (harmony, flags) in _userManager.LocalUser.IsLoaded ? _flags : [])
        {
            foreach (var (level, flag) in flags)
            {
                // Flags at 2 and 5 with level 3 raise only the first.
                if (_userManager.LocalUser.Harmonies.Level(harmony) >= level && !_storageParametersManager.GetValueOrDefault(flag))
                {
                    _storageParametersManager.SetValue(flag, true);
                }
            }
        }
    }
}
