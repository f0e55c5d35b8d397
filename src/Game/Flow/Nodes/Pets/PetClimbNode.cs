/*
 * Looks up a PetClimber on Pet and a SplineMover on Spline, then hands both outputs to the climber
 * as continuations, so OnRun itself executes neither port.
 */
namespace Bramblemane.Game;

/// <summary>Sends a companion up a spline and down again.</summary>
public sealed class PetClimbNode : FlowRunnerNode
{
    public Input<SceneObject> Pet;
    public Input<SceneObject> Spline;

    /// <summary>In seconds, as the two that follow.</summary>
    public float AscendTime = 1;

    public float DescendTime = 1;
    public float TopWaitTime = 1;

    [Later]
    public RunnerOutput OnReachedTop;

    [Later]
    public RunnerOutput OnCompleted;

    [RunnerInput]
    public void OnRun()
    {
        // Both lookups come before Climb, so a missing object or component throws before a climb
        // is requested.
        var climber = Pet.Read().OrNone()?.Get<PetClimber>() ?? throw NodeError("Could not get Pet Climber");
        var spline = Spline.Read().OrNone()?.Get<SplineMover>() ?? throw NodeError("Could not get Spline Mover");
        climber.Climb(spline, AscendTime, DescendTime, TopWaitTime, Continuation(OnReachedTop), Continuation(OnCompleted));
    }
}
