using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// The audio output. On a machine without one the game runs silently. The device only reads what a thread has mixed ahead of it:
/// a garbage collection stops all managed code, behind a loading screen for a tenth of a second.
/// </summary>
internal static unsafe class SoundDevice
{
    private static readonly List<Output> Outputs = [];
    private static Thread? _mixing;
    private static volatile bool _isClosing;

    /// <summary>False, too, while a device takes nothing, because it was unplugged or its server has gone.</summary>
    public static bool IsOpen { get; private set; }

    public static void Open()
    {
        if (!Raylib.IsAudioDeviceReady())
        {
            SilenceAlsa();
            Raylib.InitAudioDevice();
        }

        if (!Raylib.IsAudioDeviceReady())
        {
            return;
        }

        // What answers the player is heard at once. The background may come later, and lasts through every pause.
        Outputs.Add(Load(0.02f, isBackground: false));
        Outputs.Add(Load(0.2f, isBackground: true));
        IsOpen = true;
        _isClosing = false;
        _mixing = new Thread(Work) { IsBackground = true, Name = "Sound mixer", Priority = ThreadPriority.Highest };
        _mixing.Start();
    }

    /// <summary>The device itself ends with the process: closing it can take a second, and one that has gone may never answer.</summary>
    public static void Close()
    {
        if (_mixing is null)
        {
            return;
        }

        _isClosing = true;
        _mixing.Join();
        _mixing = null;
        IsOpen = false;
        Outputs.ForEach(output => Raylib.UnloadAudioStream(output.Stream));
        Outputs.Clear();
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

    private static Output Load(float seconds, bool isBackground)
    {
        for (var frames = (int)(seconds * Wave.Rate); ; frames += frames / 4)
        {
            Raylib.SetAudioStreamBufferSizeDefault(frames);
            var stream = Raylib.LoadAudioStream(Wave.Rate, 32, 2);

            // Where the device takes more at once, both halves of the buffer are longer than asked for, and accept more.
            var tooMuch = new float[(frames + 1) * 2];
            Update(stream, tooMuch);
            Update(stream, tooMuch);
            if (Raylib.IsAudioStreamProcessed(stream))
            {
                Raylib.PlayAudioStream(stream);
                return new Output(stream, new float[frames * 2], isBackground);
            }

            Raylib.UnloadAudioStream(stream);
        }
    }

    private static void Work()
    {
        var lastRead = Stopwatch.GetTimestamp();
        while (!_isClosing)
        {
            foreach (var (stream, samples, isBackground) in Outputs)
            {
                while (Raylib.IsAudioStreamProcessed(stream))
                {
                    Mix(samples, isBackground);
                    Update(stream, samples);
                    lastRead = Stopwatch.GetTimestamp();
                }
            }

            IsOpen = Stopwatch.GetElapsedTime(lastRead).TotalSeconds < 1;
            Thread.Sleep(4);
        }
    }

    private static void Mix(float[] samples, bool isBackground)
    {
        Array.Clear(samples);
        try
        {
            SoundMixer.Mix(samples, isBackground);
        }
        catch (Exception exception)
        {
            // A broken sound must not silence the others.
            EngineLog.Exception(exception);
        }
    }

    private static void Update(AudioStream stream, float[] samples)
    {
        fixed (float* start = samples)
        {
            Raylib.UpdateAudioStream(stream, start, samples.Length / 2);
        }
    }

    private readonly record struct Output(AudioStream Stream, float[] Samples, bool IsBackground);
}
