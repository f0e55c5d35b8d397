using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// A picture on its way to where it is shown, with hard edges smoothed: the world is drawn a little smaller when time is
/// short, portraits are drawn larger and shrunk.
/// </summary>
internal sealed class ScreenPicture
{
    private RenderTexture? _picture;
    private Vector2 _part;

    /// <summary>Answers how many pixels to draw, from the lower left corner.</summary>
    public (int Width, int Height) Begin(int width, int height, float scale)
    {
        var (across, up) = ((int)(width * scale), (int)(height * scale));
        var (most, highest) = ((int)(width * MathF.Max(1, scale)), (int)(height * MathF.Max(1, scale)));
        if (_picture is null || _picture.Width < most || _picture.Height < highest)
        {
            var old = _picture;
            _picture = new RenderTexture(Math.Max(most, old?.Width ?? 0), Math.Max(highest, old?.Height ?? 0));
            old?.Dispose();
        }

        Rlgl.EnableFramebuffer(_picture.Framebuffer);
        _part = new Vector2(across / (float)_picture.Width, up / (float)_picture.Height);
        return (across, up);
    }

    /// <summary>Draws it over the whole viewport by one of the shaders that know "part".</summary>
    public void Show(string shader)
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        ScreenQuad.Draw(_picture!, shader, program => program.Set("part", _part));
    }
}
