/*
 * Renders recordings and writes them as uncompressed 16-bit stereo RIFF files. Each file is put
 * together in memory and then handed over for writing in one piece.
 */
using System.Text;

namespace Bramblemane.Engine;

/// <summary>Saves sounds so that any player can open them.</summary>
public static class WaveFile
{
    /// <summary>Saves the first variant of every recording, for those who want to listen to one by itself.</summary>
    public static void SaveAll(string folder)
    {
        Directory.CreateDirectory(folder);
        // Recordings can be rendered in any order, since each render seeds its own random source
        // from name and variant.
        Parallel.ForEach(Assets.AllOf<SoundRecording>(), recording => Save(Path.Combine(folder, recording.Name + ".wav"), recording.Render(0)));
    }

    public static void Save(string path, Wave wave)
    {
        const int Channels = 2, SampleBytes = 2;
        var samples = wave.ToSamples();
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream, Encoding.ASCII, leaveOpen: true))
        {
            var dataBytes = samples.Length * SampleBytes;
            writer.Write("RIFF"u8);
            // Counts all bytes after this field: 4 for "WAVE", 24 for the format chunk, 8 for the
            // data header, then the samples.
            writer.Write(36 + dataBytes);
            writer.Write("WAVEfmt "u8);
            // The format chunk's size, followed by 1 for plain PCM.
            writer.Write(16);
            writer.Write((short)1);
            writer.Write((short)Channels);
            writer.Write(Wave.Rate);
            // Bytes a second, 176400 here; the next field is bytes per left and right pair, 4.
            writer.Write(Wave.Rate * Channels * SampleBytes);
            writer.Write((short)(Channels * SampleBytes));
            writer.Write((short)(SampleBytes * 8));
            writer.Write("data"u8);
            writer.Write(dataBytes);
            foreach (var sample in samples)
            {
                writer.Write(sample);
            }
        }

        SafeFile.WriteAllBytes(path, stream.ToArray());
    }
}
