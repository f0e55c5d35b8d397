namespace Bramblemane.Game;

/// <summary>Starts or stops the first particle system on an object or below it.</summary>
public sealed class ParticleNode : FlowRunnerNode
{
    public Input<SceneObject> Target;
    public Input<bool> IncludeChildren = true;

    [RunnerInput]
    public void Play() => FindSystem()?.Play(IncludeChildren.Read());

    [RunnerInput]
    public void Stop() => FindSystem()?.Stop(IncludeChildren.Read());

    private ParticleSystem? FindSystem() => GetObject(Target, "Target is null.").GetInChildren<ParticleSystem>();
}
