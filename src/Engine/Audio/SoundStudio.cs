namespace Bramblemane.Engine;

/// <summary>Synthesises recordings on a thread of its own, those that are needed now first, and caches them.</summary>
internal static class SoundStudio
{
    private static readonly Dictionary<(SoundRecording Recording, int Variant), short[]?> Finished = [];
    /// <summary>Music takes much room; of what lasts longer than this, only the last few are kept.</summary>
    private const float LongSeconds = 20;
    private const int MostLong = 2;

    private static readonly Stack<(SoundRecording Recording, int Variant)> Wanted = [];
    private static readonly List<(SoundRecording Recording, int Variant)> Long = [];
    private static bool _isWorking;

    static SoundStudio() => RunStatics.Register(() =>
    {
        lock (Finished)
        {
            Wanted.Clear();
            Long.Clear();
            Finished.Clear();
        }
    });

    /// <summary>The samples, or null while they are being made.</summary>
    public static short[]? Find(SoundRecording recording, int variant)
    {
        lock (Finished)
        {
            if (!Finished.TryGetValue((recording, variant), out var samples))
            {
                Order(recording, variant);
            }

            return samples;
        }
    }

    /// <summary>Synthesises recordings before they are needed.</summary>
    public static void Prepare(IEnumerable<SoundRecording> recordings)
    {
        lock (Finished)
        {
            foreach (var recording in recordings)
            {
                for (var variant = 0; variant < recording.Variants; variant++)
                {
                    if (!Finished.ContainsKey((recording, variant)))
                    {
                        Order(recording, variant);
                    }
                }
            }
        }
    }

    private static void Order(SoundRecording recording, int variant)
    {
        Finished.Add((recording, variant), null);
        Wanted.Push((recording, variant));
        if (!_isWorking)
        {
            _isWorking = true;
            new Thread(Work) { IsBackground = true, Name = "Sound studio", Priority = ThreadPriority.BelowNormal }.Start();
        }
    }

    private static void Work()
    {
        while (true)
        {
            (SoundRecording Recording, int Variant) next;
            lock (Finished)
            {
                if (!Wanted.TryPop(out next))
                {
                    _isWorking = false;
                    return;
                }
            }

            short[] samples;
            try
            {
                samples = next.Recording.Render(next.Variant).ToSamples();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, next.Recording);
                samples = [];
            }

            lock (Finished)
            {
                if (Finished.ContainsKey(next))
                {
                    Finished[next] = samples;
                    MakeRoom(next);
                }
            }

            if (next.Recording.Duration >= LongSeconds)
            {
                // What it was mixed in takes four times its room, and nothing else would free it until the next place.
                GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            }
        }
    }

    private static void MakeRoom((SoundRecording Recording, int Variant) latest)
    {
        if (latest.Recording.Duration < LongSeconds)
        {
            return;
        }

        Long.Add(latest);
        if (Long.Count > MostLong)
        {
            // A voice that still plays it has its own reference to the samples.
            Finished.Remove(Long[0]);
            Long.RemoveAt(0);
        }
    }
}
