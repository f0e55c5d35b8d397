using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// How a surface looks: a shader and the values it asks for. Renderers share the entry of the content;
/// <see cref="Renderer.OwnMaterial"/> gives one a copy that can be changed alone.
/// </summary>
public class Material : DataAsset
{
    /// <summary>The kind of surface: painted, coat, hair, eye or shaded.</summary>
    [Required]
    public string Shader = "painted";

    public Dictionary<string, float> Numbers = [];

    public Dictionary<string, Rgba> Colours = [];

    /// <summary>Colours from dark to light that a surface's shade chooses from, by the shader's name for them.</summary>
    public Dictionary<string, ColourRamp> Ramps = [];

    /// <summary>Images by the shader's name for them, as paths below the content folder without extension.</summary>
    public Dictionary<string, string> Images = [];

    /// <summary>Drawn after everything solid and mixed with what lies behind.</summary>
    public bool IsTransparent;

    public bool IsTwoSided;

    private readonly Dictionary<string, Texture> _textures = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Vector4> _values = new(StringComparer.Ordinal);

    public float GetNumber(string name) => Numbers.GetValueOrDefault(name);

    public void SetNumber(string name, float value)
    {
        Numbers[name] = value;
        _values[name] = new Vector4(value);
    }

    public Rgba GetColour(string name) => Colours.GetValueOrDefault(name, Rgba.White);

    public void SetColour(string name, Rgba value)
    {
        Colours[name] = value;
        _values[name] = value;
    }

    public void SetTexture(string name, Texture texture) => _textures[name] = texture;

    public void SetRamp(string name, ColourRamp ramp)
    {
        Ramps[name] = ramp;
        _textures[name] = ramp.Texture;
    }

    public Material Copy(string? name = null)
    {
        Prepare();
        var copy = (Material)Activator.CreateInstance(GetType())!;
        copy.Name = name ?? Name;
        copy.Shader = Shader;
        copy.Numbers = new(Numbers);
        copy.Colours = new(Colours);
        copy.Ramps = new(Ramps);
        copy.Images = new(Images);
        copy.IsTransparent = IsTransparent;
        copy.IsTwoSided = IsTwoSided;
        foreach (var (slot, texture) in _textures)
        {
            copy._textures[slot] = texture;
        }

        return copy;
    }

    /// <summary>Hands everything to the shader; the slots from <paramref name="firstSlot"/> on take the textures.</summary>
    internal void Apply(ShaderProgram program, int firstSlot)
    {
        Prepare();
        foreach (var (name, value) in _values)
        {
            if (Numbers.ContainsKey(name))
            {
                program.Set(name, value.X);
            }
            else
            {
                program.Set(name, value);
            }
        }

        foreach (var (name, texture) in _textures)
        {
            program.Set(name, firstSlot++, texture.Id);
        }
    }

    protected internal override void Check(ContentCheck check)
    {
        foreach (var path in Images.Values)
        {
            check.Require(Assets.FindFile(path) is not null, nameof(Images), $"there is no image \"{path}\"");
        }
    }

    private void Prepare()
    {
        if (_values.Count < Numbers.Count + Colours.Count)
        {
            foreach (var (name, value) in Numbers)
            {
                _values[name] = new Vector4(value);
            }

            foreach (var (name, value) in Colours)
            {
                _values[name] = value;
            }
        }

        if (_textures.Count >= Images.Count + Ramps.Count)
        {
            return;
        }

        foreach (var (name, ramp) in Ramps)
        {
            _textures.TryAdd(name, ramp.Texture);
        }

        foreach (var (name, path) in Images)
        {
            if (_textures.ContainsKey(name))
            {
                continue;
            }

            if (Assets.FindFile(path) is { } file)
            {
                _textures.Add(name, Texture.FromFile(file, hasMipmaps: true, repeats: true));
            }
            else
            {
                EngineLog.Error($"{this} shows the image \"{path}\", which does not exist.");
                _textures.Add(name, new Texture(1, 1));
            }
        }
    }
}
