using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>The world's picture on its way to the screen, where its hard edges are smoothed.</summary>
internal sealed class ScreenPicture
{
    private RenderTexture? _picture;

    public void Begin(int width, int height)
    {
        if (_picture?.Width != width || _picture.Height != height)
        {
            _picture?.Dispose();
            _picture = new RenderTexture(width, height);
        }

        Rlgl.EnableFramebuffer(_picture.Framebuffer);
    }

    public void Show()
    {
        var (x, y, width, height) = Display.Picture;
        Rlgl.Viewport(x, Raylib.GetRenderHeight() - y - height, width, height);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        var program = ShaderProgram.Of("screen", "smooth");
        program.Use();
        program.Set("image", 0, _picture!.Id);
        program.Set("pixel", new Vector2(1f / width, 1f / height));
        ScreenQuad.Draw();
    }
}
