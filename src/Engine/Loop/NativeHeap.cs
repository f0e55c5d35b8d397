using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>The memory of the video driver and the other native libraries, which the garbage collector knows nothing of.</summary>
public static unsafe class NativeHeap
{
    /// <summary>Gives back what an area that is gone has freed. Linux would otherwise keep it for the process; other systems need no asking.</summary>
    public static void Trim()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "malloc_trim", out var trim))
        {
            _ = ((delegate* unmanaged<nuint, int>)trim)(0);
        }
    }
}
