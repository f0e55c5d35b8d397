namespace Bramblemane.Game;

/// <summary>Brings the sidekick along in areas that it may enter.</summary>
public sealed class SidekickManager : Component
{
    [Required, Authored]
    private Template _sidekickControllerTemplate = null!;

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
}
