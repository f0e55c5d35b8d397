using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Everything the game lets sound, by the paths of its events. An unknown path is silence and no error, and so is a machine
/// without loudspeakers.
/// </summary>
public static class Sounds
{
    /// <summary>A parameter that follows the light of the world: 0 by day, 1 by night.</summary>
    public const string Night = "Night";

    private static readonly Dictionary<string, SoundEvent> Events = new(StringComparer.Ordinal);
    private static readonly Dictionary<string, float> Parameters = new(StringComparer.Ordinal);
    private static readonly List<SoundInstance> Playing = [];
    private static readonly float[] Volumes = [1, 1, 1];

    static Sounds() => RunStatics.Register(Clear);

    /// <summary>How many events play now, for tests.</summary>
    public static int PlayingCount => Playing.Count;

    /// <summary>False where there is no loudspeaker, or it has gone.</summary>
    public static bool AreHeard => SoundDevice.IsOpen;

    public static SoundEvent? Find(string path)
    {
        if (Events.Count == 0)
        {
            foreach (var soundEvent in Assets.AllOf<SoundEvent>())
            {
                Events.TryAdd(soundEvent.Path, soundEvent);
            }
        }

        return Events.GetValueOrDefault(path);
    }

    /// <summary>Prepares one playing of an event, or null for an unknown path.</summary>
    public static SoundInstance? Create(string path) => Find(path) is { } soundEvent ? new SoundInstance(soundEvent) : null;

    /// <summary>Plays an event once, at a place or everywhere.</summary>
    public static void PlayOnce(string path, Vector3? position = null)
    {
        if (Create(path) is { } instance)
        {
            instance.Position = position;
            instance.Start();
            instance.Release();
        }
    }

    /// <summary>Plays an event once, wherever the object goes meanwhile.</summary>
    public static void PlayOnce(string path, Transform carrier)
    {
        if (Create(path) is { } instance)
        {
            instance.AttachTo(carrier);
            instance.Start();
            instance.Release();
        }
    }

    /// <summary>Sets a parameter that all events share.</summary>
    public static void SetParameter(string name, float value) => Parameters[name] = value;

    public static float GetParameter(string name) => Parameters.GetValueOrDefault(name);

    public static float GetVolume(SoundGroup group) => Volumes[(int)group];

    /// <summary>From 0, silent, to 1.</summary>
    public static void SetVolume(SoundGroup group, float volume) => Volumes[(int)group] = Math.Clamp(volume, 0, 1);

    /// <summary>The recordings that have no whole file. Reads every file to see: for checks, not for play.</summary>
    public static IEnumerable<SoundRecording> FindDamaged() => Assets.AllOf<SoundRecording>().Where(recording => SoundReader.Load(recording).Result is null);

    internal static void BeginRun(bool hasSpeakers)
    {
        StepLoop.AddSystem(StepPhase.Layout, Update);
        if (hasSpeakers)
        {
            SoundDevice.Open();
        }
    }

    /// <summary>Keeps what answers the player in memory: the first step on gravel can't wait for a disk.</summary>
    internal static void Prepare()
    {
        foreach (var recording in Assets.AllOf<SoundEvent>().Where(soundEvent => soundEvent.Group == SoundGroup.Effects).SelectMany(soundEvent => soundEvent.Recordings))
        {
            recording.Kept ??= SoundReader.Load(recording);
        }
    }

    internal static void Follow(SoundInstance instance)
    {
        if (!Playing.Contains(instance))
        {
            Playing.Add(instance);
        }
    }

    internal static SoundInstance? FindFading(SoundEvent soundEvent) => Playing.Find(instance => instance.IsFading(soundEvent));

    private static void Update()
    {
        SoundListener.Update();
        Parameters[Night] = Daylight.Current.Night;
        if (!SoundDevice.IsOpen)
        {
            SoundMixer.Skip(Clock.UnscaledDelta);
        }

        Playing.RemoveAll(static instance => !instance.Update(Clock.UnscaledDelta));
    }

    private static void Clear()
    {
        SoundDevice.Close();
        Playing.Clear();
        Events.Clear();
        Parameters.Clear();
        Array.Fill(Volumes, 1);
    }
}
