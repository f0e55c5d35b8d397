/*
 * Sets the parameter by its handle's name each time Apply runs, and does nothing when no handle is
 * given.
 */
namespace Bramblemane.Game;

/// <summary>Changes a value that all sounds share.</summary>
public sealed class SoundGlobalParameterNode : FlowRunnerNode
{
    public Input<SoundParameterHandle> Parameter;
    public Input<float> Value;

    [RunnerInput]
    public void Apply()
    {
        if (Parameter.Read() is { } parameter)
        {
            Sounds.SetParameter(parameter.ParameterName, Value.Read());
        }
    }
}
