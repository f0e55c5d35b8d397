using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>A sound that is made from its description while the game is built, in a few variants that differ by chance.</summary>
public sealed class SoundRecording : DataAsset
{
    private const string PackedExtension = ".qoa";
    private const float LoopSeam = 1.5f;

    /// <summary>Raylib writes one file at a time, and each is written from its own current folder, of which a program has only one.</summary>
    private static readonly Lock Exporting = new();

    [Required]
    public List<SoundLayer> Layers = [];

    /// <summary>Its length; 0 for as long as its layers need.</summary>
    public float Seconds;

    /// <summary>Made to be played over and over: its end runs into its beginning.</summary>
    public bool Loop;

    public int Variants = 1;

    public Room? Room;

    /// <summary>Leaves the loudest moment at this level.</summary>
    public float Peak = 0.8f;

    public float Duration => Seconds > 0 ? Seconds : Layers.Select(layer => layer.End).DefaultIfEmpty().Max() + (Loop ? 0 : Room?.Seconds * 0.6f ?? 0);

    /// <summary>
    /// The file that the game plays. What loops is long, and packed into a fifth of its room; one hears no difference there,
    /// but might in short bright sounds.
    /// </summary>
    public string FileName => Name + (Loop ? PackedExtension : ".wav");

    /// <summary>Its file, if it stays in memory.</summary>
    internal Task<byte[]?>? Kept { get; set; }

    /// <summary>Samples of one variant.</summary>
    internal int Length => (int)(Duration * Wave.Rate);

    /// <summary>Writes the variants one after another, in the form that the path's extension names.</summary>
    public unsafe void Save(string path)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        var samples = Enumerable.Range(0, Variants).SelectMany(variant => Render(variant).ToSamples()).ToArray();
        fixed (short* data = samples)
        {
            var wave = new Raylib_cs.Wave { SampleCount = (uint)samples.Length / 2, SampleRate = Wave.Rate, SampleSize = 16, Channels = 2, Data = data };
            lock (Exporting)
            {
                Export(wave, Path.GetFullPath(path));
            }
        }
    }

    /// <summary>Makes one variant; the same number gives the same sound.</summary>
    public Wave Render(int variant)
    {
        var seed = 17;
        foreach (var character in Name)
        {
            seed = unchecked((seed * 31) + character);
        }

        var random = new Random(unchecked(seed + (variant * 7919)));
        var duration = Duration;
        var wave = new Wave(duration, Loop ? Math.Max(LoopSeam, Room?.Seconds ?? 0) : 0);
        foreach (var layer in Layers)
        {
            layer.Render(wave, new Note(0, 1, 1, 0, 0, random));
        }

        Room?.Apply(wave);
        if (Loop)
        {
            wave.CloseLoop();
        }

        wave.Normalize(Peak);
        return wave;
    }

    protected internal override void Check(ContentCheck check)
    {
        check.Require(Variants > 0, nameof(Variants), "there is at least one");
        check.Require(Duration > 0, nameof(Seconds), "the sound has no length");
        foreach (var score in Layers.OfType<ScoreLayer>())
        {
            foreach (var problem in score.FindProblems())
            {
                check.Problem(nameof(Layers), problem);
            }
        }
    }

    /// <summary>Raylib finds only paths that the old code page of Windows can spell, but a name in the current folder always.</summary>
    private static void Export(Raylib_cs.Wave wave, string path)
    {
        var folder = Directory.GetCurrentDirectory();
        Directory.SetCurrentDirectory(Path.GetDirectoryName(path)!);
        try
        {
            // Nor does it notice a disk that is full.
            var isPacked = Path.GetExtension(path) == PackedExtension;
            if (!Raylib.ExportWave(wave, Path.GetFileName(path)) || new FileInfo(path).Length != SoundReader.FileLength((int)wave.SampleCount, isPacked))
            {
                throw new IOException($"{path} can't be written.");
            }
        }
        finally
        {
            Directory.SetCurrentDirectory(folder);
        }
    }
}
