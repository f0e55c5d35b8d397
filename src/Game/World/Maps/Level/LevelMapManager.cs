namespace Bramblemane.Game;

/// <summary>Shows this area's map and what the player has discovered of it.</summary>
public sealed class LevelMapManager : Component
{
    /// <summary>An area without one has no map.</summary>
    [Authored]
    private LevelMap? _levelMap;

    public bool IsOpen => _levelMap is { IsOpen: true };

    public bool IsShowing => IsOpen;

    public bool HasMap => _levelMap is not null;

    public void OpenMap(bool highlightWorldMap)
    {
        if (!IsOpen)
        {
            _levelMap?.Open();
        }
    }

    public void CloseMap(bool animate)
    {
        if (IsOpen)
        {
            _levelMap!.Close();
        }
    }
}
