using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>The world's picture on its way to the screen, where its hard edges are smoothed.</summary>
internal sealed class ScreenPicture
{
    private RenderTexture? _picture;
    private Vector2 _part;

    /// <summary>Answers how many pixels to draw, from the lower left corner.</summary>
    public (int Width, int Height) Begin(int width, int height)
    {
        if (_picture?.Width != width || _picture.Height != height)
        {
            _picture?.Dispose();
            _picture = new RenderTexture(width, height);
        }

        Rlgl.EnableFramebuffer(_picture.Framebuffer);
        var (across, up) = ((int)(width * Detail.Sharpness), (int)(height * Detail.Sharpness));
        _part = new Vector2(across / (float)width, up / (float)height);
        return (across, up);
    }

    public void Show()
    {
        var (x, y, width, height) = Display.Picture;
        Rlgl.Viewport(x, Raylib.GetRenderHeight() - y - height, width, height);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        ScreenQuad.Draw(_picture!, "smooth", program => program.Set("part", _part));
    }
}
