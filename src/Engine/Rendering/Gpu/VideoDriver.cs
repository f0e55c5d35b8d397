using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>What the window library does not pass on of the video driver.</summary>
internal static unsafe class VideoDriver
{
    private static readonly delegate* unmanaged<void> Flush = (delegate* unmanaged<void>)Find("glFlush");
    private static readonly delegate* unmanaged<uint, uint, int, void> SetTextureParameter =
        (delegate* unmanaged<uint, uint, int, void>)Find("glTexParameteri");

    private static string LibraryName => OperatingSystem.IsWindows() ? "opengl32.dll"
        : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
        : "libGL.so.1";

    /// <summary>
    /// Lets the driver begin to fill in what was drawn so far, while the game prepares the rest. Without a graphics card it
    /// would otherwise place all corners first and colour all pixels afterwards, and half of the machine would always wait.
    /// </summary>
    public static void BeginFilling()
    {
        if (Flush is not null)
        {
            Flush();
        }
    }

    /// <summary>Lets a texture have only so many mipmaps: without a graphics card, each is a wait for all threads that draw.</summary>
    public static void LimitMipmaps(uint texture, int count)
    {
        const uint Texture2D = 0x0DE1, MaxLevel = 0x813D;
        if (SetTextureParameter is not null)
        {
            Raylib_cs.Rlgl.EnableTexture(texture);
            SetTextureParameter(Texture2D, MaxLevel, count);
        }
    }

    private static nint Find(string function) => NativeLibrary.TryLoad(LibraryName, out var library) ? NativeLibrary.GetExport(library, function) : 0;
}
