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
    private static volatile Thread? _mixing;

    /// <summary>False, too, while a device takes nothing, because it was unplugged or its server has gone.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>Returns at once: headphones without a cable may need seconds to wake, and a sound server that hangs never answers.</summary>
    public static void Open()
    {
        _mixing = new Thread(Work) { IsBackground = true, Name = "Sound mixer", Priority = ThreadPriority.Highest };
        _mixing.Start();
    }

    /// <summary>The device itself ends with the process: closing it can take seconds, in which the next run would already open it.</summary>
    public static void Close()
    {
        var mixing = _mixing;
        _mixing = null;

        // A device that has gone may never answer.
        mixing?.Join(1000);
        IsOpen = false;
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
        Output[] outputs = [Load(0.02f, isBackground: false), Load(0.2f, isBackground: true)];
        var lastRead = Stopwatch.GetTimestamp();
        while (_mixing == Thread.CurrentThread)
        {
            foreach (var (stream, samples, isBackground) in outputs)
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

        Array.ForEach(outputs, output => Raylib.UnloadAudioStream(output.Stream));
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
