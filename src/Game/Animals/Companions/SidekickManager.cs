namespace Bramblemane.Game;

/// <summary>Brings the sidekick along in areas that it may enter.</summary>
public sealed class SidekickManager : Component
{
    [Required, Authored]
    private Template _sidekickControllerTemplate = null!;

    private CompanionController? _sentAway;

    /// <summary>Null where nobody has called for it yet.</summary>
    public CompanionController? SidekickController { get; private set; }

    public void InstantiateSidekick(bool startHidden = false)
    {
        SidekickController?.SceneObject.Destroy();
        SidekickController = _sidekickControllerTemplate.Instantiate().Require<CompanionController>();
        SidekickController.Setup(showInstant: true);
        if (startHidden)
        {
            SidekickController.Hide(instant: true);
        }
    }

    /// <summary>Clears the view of a sidekick that is there, and brings it back afterwards; one that was hidden stays so.</summary>
    public void SendAway(bool isAway, bool instant = false)
    {
        if (!isAway)
        {
            _sentAway.OrNone()?.Show(instant);
            _sentAway = null;
        }
        else if (SidekickController is { IsShown: true } sidekick)
        {
            sidekick.Hide(instant);
            _sentAway = sidekick;
        }
    }
}
