using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// A render target that cameras draw into. Its colours are multiplied by their alpha, so that it has clean edges at any
/// size. Without a window it stays blank.
/// </summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    /// <summary>No icon is shown smaller.</summary>
    private const int SmallestMipmap = 32;

    private GpuHandle _framebuffer;
    private uint _colour;
    private byte[]? _read;

    /// <summary>
    /// A copy of what was drawn, read back when asked for. What is written here is not shown; make a
    /// <see cref="Texture"/> of it for that.
    /// </summary>
    public override byte[] Pixels => _read ??= ReadBack();

    internal override uint Id
    {
        get
        {
            Prepare();
            return _colour;
        }
    }

    internal uint Framebuffer
    {
        get
        {
            Prepare();
            return _framebuffer.Id;
        }
    }

    /// <summary>The texture of its depths, if they are readable.</summary>
    internal uint DepthId { get; private set; }

    private bool HasReadableDepth { get; init; }

    /// <summary>The same render target if it will do, else a new one that also does for all that the old one did.</summary>
    internal static RenderTexture AtLeast(RenderTexture? old, int width, int height, bool hasReadableDepth)
    {
        if (old is not null && old.Width >= width && old.Height >= height && (old.HasReadableDepth || !hasReadableDepth))
        {
            return old;
        }

        old?.Dispose();
        return new RenderTexture(Math.Max(width, old?.Width ?? 0), Math.Max(height, old?.Height ?? 0))
        {
            HasReadableDepth = hasReadableDepth || old?.HasReadableDepth == true,
        };
    }

    /// <summary>Makes the render target softer, the more so the more passes it goes through.</summary>
    public void Blur(int passes = 4)
    {
        if (!Display.HasWindow)
        {
            return;
        }

        Rlgl.DrawRenderBatchActive();
        using var other = new RenderTexture(Width, Height);
        for (var pass = 0; pass < passes; pass++)
        {
            var reach = pass + 0.7f;
            CopyInto(other, "blur", program => program.Set("reach", reach));
            other.CopyInto(this, "copy", WholePicture);
        }

        ForgetPixels();
        WorldPainter.HandBack();
    }

    /// <summary>Call it when nothing more is drawn into it: it then looks well at any smaller size.</summary>
    public unsafe void Finish()
    {
        if (Display.HasWindow)
        {
            int levels;
            VideoDriver.LimitMipmaps(Id, BitOperations.Log2((uint)(Math.Max(Width, Height) / SmallestMipmap)));
            Rlgl.GenTextureMipmaps(Id, Width, Height, PixelFormat.UncompressedR8G8B8A8, &levels);
            SetFilter(Id, isSmooth: true, hasMipmaps: true);
        }
    }

    /// <summary>Drops the copy, so that the next read of <see cref="Pixels"/> fetches the present picture.</summary>
    internal void ForgetPixels() => _read = null;

    protected override void Release()
    {
        if (_framebuffer.IsAlive)
        {
            // Takes the depth buffer with it.
            Rlgl.UnloadFramebuffer(_framebuffer.Id);
            Rlgl.UnloadTexture(_colour);
        }

        _framebuffer = default;
        _read = null;
    }

    private void CopyInto(RenderTexture target, string shader, Action<ShaderProgram> prepare)
    {
        Rlgl.EnableFramebuffer(target.Framebuffer);
        Rlgl.Viewport(0, 0, target.Width, target.Height);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        ScreenQuad.Draw(this, shader, prepare);
        Rlgl.DisableFramebuffer();
    }

    private static void WholePicture(ShaderProgram program) => program.Set("part", Vector2.One);

    private unsafe byte[] ReadBack()
    {
        var pixels = new byte[Width * Height * 4];
        if (!_framebuffer.IsAlive)
        {
            return pixels;
        }

        var read = Rlgl.ReadTexturePixels(_colour, Width, Height, PixelFormat.UncompressedR8G8B8A8);
        new ReadOnlySpan<byte>(read, pixels.Length).CopyTo(pixels);
        Raylib.MemFree(read);
        return pixels;
    }

    private unsafe void Prepare()
    {
        if (_framebuffer.IsAlive)
        {
            return;
        }

        _framebuffer = new GpuHandle(Rlgl.LoadFramebuffer());
        _colour = Rlgl.LoadTexture(null, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
        SetFilter(_colour, isSmooth: true);
        Rlgl.FramebufferAttach(_framebuffer.Id, _colour, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        DepthId = Rlgl.LoadTextureDepth(Width, Height, !HasReadableDepth);
        var depthKind = HasReadableDepth ? FramebufferAttachTextureType.Texture2D : FramebufferAttachTextureType.Renderbuffer;
        Rlgl.FramebufferAttach(_framebuffer.Id, DepthId, FramebufferAttachType.Depth, depthKind, 0);
        if (!Rlgl.FramebufferComplete(_framebuffer.Id))
        {
            EngineLog.Error($"The video driver refuses a picture of {Width} x {Height} to draw into.");
        }

        // A graphics card leaves whatever its memory held before.
        Rlgl.EnableFramebuffer(_framebuffer.Id);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableFramebuffer();
    }
}
