using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// A render target on its way to where it is shown, with anti-aliasing: the world is drawn a little smaller when time is
/// short, portraits are drawn larger and shrunk.
/// </summary>
internal sealed class ScreenPicture
{
    private RenderTexture? _picture;
    private Vector2 _part;
    private ScreenPicture? _graded;
    private (int Width, int Height, float Scale) _asked;

    /// <summary>Answers how many pixels to draw, from the lower left corner.</summary>
    public (int Width, int Height) Begin(int width, int height, float scale, bool needsDepth = false)
    {
        _asked = (width, height, scale);
        var (across, up) = ((int)(width * scale), (int)(height * scale));
        var (most, highest) = ((int)(width * MathF.Max(1, scale)), (int)(height * MathF.Max(1, scale)));
        _picture = RenderTexture.AtLeast(_picture, most, highest, needsDepth);
        Rlgl.EnableFramebuffer(_picture.Framebuffer);
        _part = new Vector2(across / (float)_picture.Width, up / (float)_picture.Height);
        return (across, up);
    }

    public void CopyDepth() => SceneDepth.CopyFrom(_picture!);

    /// <summary>Answers another render target of the same size, drawn from this one through a material.</summary>
    public ScreenPicture GradedBy(Material grading)
    {
        _graded ??= new ScreenPicture();
        var (across, up) = _graded.Begin(_asked.Width, _asked.Height, _asked.Scale);
        Rlgl.Viewport(0, 0, across, up);
        Show(grading.Shader, grading);
        return _graded;
    }

    /// <summary>Draws it over the whole viewport by one of the shaders that know "part".</summary>
    public void Show(string shader, Material? values = null)
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        ScreenQuad.Draw(_picture!, shader, program =>
        {
            program.Set("part", _part);
            values?.Apply(program, firstSlot: 1);
        });
    }
}
