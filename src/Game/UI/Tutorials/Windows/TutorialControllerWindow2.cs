/*
 * Starts the clip in Begin and polls it each step, closing once it has stopped; while the hand's
 * object is inactive neither happens, and the back key remains.
 */
namespace Bramblemane.Game;

/// <summary>Plays the movement of a hand once, and closes.</summary>
public sealed class TutorialControllerWindow2 : TutorialWindow
{
    [Authored]
    [Required]
    private ClipPlayer _handAnimation = null!;

    protected override void Begin()
    {
        if (_handAnimation.SceneObject.ActiveSelf)
        {
            _handAnimation.Play();
        }
    }

    protected override void OnStep()
    {
        if (_handAnimation.SceneObject.ActiveSelf && !_handAnimation.IsPlaying)
        {
            Close();
        }
    }
}
