namespace Bramblemane.Game;

/// <summary>Takes off what the rider wears in one place.</summary>
public sealed class ClearPlayerCustomizationNode : FlowRunnerNode
{
    [Required]
    public Tag? BodyPart;

    [RunnerInput]
    public void OnRun()
    {
        var player = Player ?? throw NodeError("No player");
        User.Customization.ClearCustomization(BodyPart ?? throw NodeError("No item"), player.Customization);
    }
}
