using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Uniforms that every shader can read by name, such as the wind. A switch is a number that is 0 or 1.</summary>
public static class GlobalShaderValues
{
    private static readonly Dictionary<string, Vector4> Values = new(StringComparer.Ordinal);

    static GlobalShaderValues() => RunStatics.Register(Values.Clear);

    public static void Set(string name, float value) => Values[name] = new Vector4(value);

    public static float GetNumber(string name) => Values.GetValueOrDefault(name).X;

    internal static void Apply(ShaderProgram program)
    {
        foreach (var (name, value) in Values)
        {
            program.Set(name, value);
        }
    }
}
