using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// The depth buffer of what is opaque, copied for the shaders that include "depth.glsl": no shader may read
/// the render target that it draws into.
/// </summary>
internal static partial class SceneDepth
{
    /// <summary>Past all slots that materials use.</summary>
    private const int Slot = 12;

    private const uint ReadFramebuffer = 0x8CA8;
    private const uint DrawFramebuffer = 0x8CA9;
    private const int DepthBits = 0x100;

    private static RenderTexture? _copy;

    /// <summary>Copies what was drawn so far into a render target with readable depth; the drawing into that goes on afterwards.</summary>
    public static void CopyFrom(RenderTexture picture)
    {
        var (width, height) = (picture.Width, picture.Height);
        _copy = RenderTexture.AtLeast(_copy, width, height, hasReadableDepth: true);
        Rlgl.BindFramebuffer(DrawFramebuffer, _copy.Framebuffer);
        Rlgl.BindFramebuffer(ReadFramebuffer, picture.Framebuffer);
        BlitFramebuffer(0, 0, width, height, 0, 0, width, height, DepthBits);
        Rlgl.EnableFramebuffer(picture.Framebuffer);
    }

    public static void Apply(ShaderProgram program, View view)
    {
        program.Set("sceneDepth", Slot, _copy!.DepthId);
        program.Set("depthRule", new Vector4(view.Projection.M33, view.Projection.M34, view.Projection.M43, view.Projection.M44));
    }

    /// <summary>The wrapper declares it without its arguments.</summary>
    [LibraryImport(Raylib.NativeLibName, EntryPoint = "rlBlitFramebuffer")]
    private static partial void BlitFramebuffer(int x, int y, int width, int height, int toX, int toY, int toWidth, int toHeight, int bits);
}
