using System.Numerics;
using System.Reflection;
using System.Text;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>A pair of shader stages, compiled when first used, and the way to hand them values by name.</summary>
internal sealed class ShaderProgram
{
    private const string Version = "#version 330\n";

    private static readonly Dictionary<(string Vertex, string Fragment, bool IsNight), ShaderProgram> Programs = [];

    private readonly string _vertex;
    private readonly string _fragment;
    private readonly string _head;
    private readonly Dictionary<string, int> _locations = new(StringComparer.Ordinal);
    private GpuHandle _handle;

    private ShaderProgram(string vertex, string fragment, bool isNight)
    {
        _head = Version + (isNight ? "#define NIGHT\n" : "") + (vertex == "skinned" ? "#define POSED\n" : "");
        _vertex = vertex;
        _fragment = fragment;
    }

    /// <summary>The pass whose camera and light this program was last told of.</summary>
    public int PreparedForPass { get; set; }

    /// <summary>Which of that pass's lamps it was last told of.</summary>
    public int? KnownLamps { get; set; }

    /// <summary>The program of two files of the Shaders folder, "skinned.vert" and "coat.frag" given as "skinned" and "coat".</summary>
    /// <param name="isNight">Includes lamps and stars, which some drivers work out even while they give no light.</param>
    public static ShaderProgram Of(string vertex, string fragment, bool isNight = false)
    {
        if (!Programs.TryGetValue((vertex, fragment, isNight), out var program))
        {
            Programs.Add((vertex, fragment, isNight), program = new ShaderProgram(vertex, fragment, isNight));
        }

        return program;
    }

    public void Use()
    {
        if (!_handle.IsAlive)
        {
            Compile();
        }

        Rlgl.EnableShader(_handle.Id);
    }

    public unsafe void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float, 1);

    public unsafe void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2, 1);

    public unsafe void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3, 1);

    public unsafe void Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4, 1);

    public unsafe void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* start = values)
        {
            Set(name, start, ShaderUniformDataType.Vec4, values.Length);
        }
    }

    public void Set(string name, in Matrix4x4 value)
    {
        if (LocationOf(name) is >= 0 and var location)
        {
            // The wrapper hands matrices on by columns.
            Rlgl.SetUniformMatrix(location, Matrix4x4.Transpose(value));
        }
    }

    public unsafe void Set(string name, int slot, uint texture)
    {
        if (LocationOf(name) is >= 0 and var location)
        {
            Rlgl.SetUniform(location, &slot, (int)ShaderUniformDataType.Int, 1);
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.EnableTexture(texture);
            Rlgl.ActiveTextureSlot(0);
        }
    }

    private unsafe void Set(string name, void* value, ShaderUniformDataType type, int count)
    {
        if (LocationOf(name) is >= 0 and var location)
        {
            Rlgl.SetUniform(location, value, (int)type, count);
        }
    }

    private unsafe int LocationOf(string name)
    {
        if (_locations.TryGetValue(name, out var location))
        {
            return location;
        }

        fixed (byte* text = Encoding.ASCII.GetBytes(name + '\0'))
        {
            location = Rlgl.GetLocationUniform(_handle.Id, (sbyte*)text);
        }

        _locations.Add(name, location);
        return location;
    }

    private void Compile()
    {
        _locations.Clear();
        PreparedForPass = 0;
        var shader = Raylib.LoadShaderFromMemory(_head + Read(_vertex + ".vert"), _head + Read(_fragment + ".frag"));
        if (shader.Id == 0 || shader.Id == Rlgl.GetShaderIdDefault())
        {
            EngineLog.Error($"The shaders {_vertex}.vert and {_fragment}.frag do not fit this video driver.");
        }

        // Raylib's own shows nothing instead. Without any, it would be compiled anew for every mesh of every frame.
        _handle = new GpuHandle(shader.Id == 0 ? Rlgl.GetShaderIdDefault() : shader.Id);
    }

    /// <summary>A shader file with the files it includes.</summary>
    private static string Read(string file)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Shaders/{file}")
            ?? throw new FileNotFoundException($"There is no shader file {file}.");
        using var reader = new StreamReader(stream);
        var text = new StringBuilder();
        while (reader.ReadLine() is { } line)
        {
            text.Append(line.StartsWith("#include ", StringComparison.Ordinal) ? Read(line[9..].Trim(' ', '"')) : line).Append('\n');
        }

        return text.ToString();
    }
}
