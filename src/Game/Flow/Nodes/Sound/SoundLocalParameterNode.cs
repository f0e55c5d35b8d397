namespace Bramblemane.Game;

/// <summary>A value with which a <see cref="SoundPlayNode"/> begins its sound.</summary>
public sealed class SoundLocalParameterNode : FlowBaseNode
{
    public Input<SoundLocalParameterHandle> Parameter;
    public Input<float> Value;

    public void Apply(SoundInstance sound)
    {
        if (Parameter.Read() is { } parameter)
        {
            sound.SetParameter(parameter.ParameterName, Value.Read());
        }
    }
}
