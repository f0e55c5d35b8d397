/*
 * Reads its inputs when Apply runs and sets the value on the sound instance under the parameter's
 * name; a missing parameter, handle or instance makes it do nothing.
 */
namespace Bramblemane.Game;

/// <summary>Changes a value of a sound that is playing.</summary>
public sealed class SoundSetLocalParameterNode : FlowRunnerNode
{
    public Input<SoundInstanceHandle> Instance;
    public Input<SoundLocalParameterHandle> Parameter;
    public Input<float> Value;

    [RunnerInput]
    public void Apply()
    {
        if (Parameter.Read() is { } parameter)
        {
            Instance.Read()?.Instance?.SetParameter(parameter.ParameterName, Value.Read());
        }
    }
}
