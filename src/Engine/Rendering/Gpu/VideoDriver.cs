using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>What the window library does not pass on of the video driver.</summary>
internal static unsafe class VideoDriver
{
    private static readonly delegate* unmanaged<void> Flush =
        NativeLibrary.TryLoad(LibraryName, out var library) ? (delegate* unmanaged<void>)NativeLibrary.GetExport(library, "glFlush") : null;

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
}
