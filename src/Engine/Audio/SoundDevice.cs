using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>The audio output. On a machine without one the game runs silently.</summary>
internal static unsafe class SoundDevice
{
    private static AudioStream _stream;

    public static bool IsOpen { get; private set; }

    public static void Open()
    {
        if (IsOpen)
        {
            return;
        }

        SilenceAlsa();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            return;
        }

        _stream = Raylib.LoadAudioStream(Wave.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
        IsOpen = true;
    }

    public static void Close()
    {
        if (!IsOpen)
        {
            return;
        }

        IsOpen = false;
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
    }

    /// <summary>The sound library of Linux prints a page of complaints on a machine without a sound card.</summary>
    private static void SilenceAlsa()
    {
        if (OperatingSystem.IsLinux()
            && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
        {
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format)
    {
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        var output = new Span<float>(buffer, (int)frames * 2);
        output.Clear();
        try
        {
            SoundMixer.Mix(output);
        }
        catch (Exception exception)
        {
            // No exception may reach the native audio code that called this.
            EngineLog.Exception(exception);
        }
    }
}
