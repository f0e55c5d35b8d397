namespace Bramblemane.Game;

/// <summary>An overlay that teaches one action. The back key always ends it, so that no lesson can hold the player.</summary>
public abstract class TutorialWindow : Window
{
    public sealed override void Initialize()
    {
        CanCloseWithBackButton = true;
        Begin();
    }

    protected virtual void Begin()
    {
    }

    /// <summary>Closes, and lets the press that is under way steer the player. Without a player nothing happens.</summary>
    protected void HandOver(PointerEvent pointer)
    {
        if (GameLevel.Instance?.Player is { } player)
        {
            player.Input.StartInputFrom(pointer);
            Close();
        }
    }
}
