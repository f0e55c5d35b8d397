using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// The samples of a recording's file. What loops is unpacked piece by piece while it plays: plain samples of all music would
/// fill more memory than a place with its animals.
/// </summary>
internal sealed unsafe class SoundReader(SoundRecording recording)
{
    private const int PlainHead = 44;
    private const int PackedHead = 8;
    private const int PieceHead = 40;
    private const int PieceLength = 5120;
    private const int PieceBytes = PieceHead + (PieceLength * 4 / 5);

    private readonly Task<byte[]?> _file = recording.Kept ?? Load(recording);
    private readonly short[] _samples = new short[recording.Loop ? PieceLength * 2 : 0];
    private int _piece = -1;

    /// <summary>False while the disk is still asked, and where it had nothing.</summary>
    public bool IsReady => _file is { IsCompleted: true, Result: not null };

    public (short Left, short Right) this[int index]
    {
        get
        {
            if (!recording.Loop)
            {
                var plain = MemoryMarshal.Cast<byte, short>(_file.Result.AsSpan(PlainHead));
                return (plain[index * 2], plain[(index * 2) + 1]);
            }

            var (piece, place) = Math.DivRem(index, PieceLength);
            if (piece != _piece)
            {
                _piece = piece;
                Unpack(_file.Result.AsSpan(PackedHead + (piece * PieceBytes)));
            }

            return (_samples[place * 2], _samples[(place * 2) + 1]);
        }
    }

    /// <summary>Reads the file; null where it is missing or damaged, which is logged.</summary>
    public static Task<byte[]?> Load(SoundRecording recording) => Task.Run(() =>
    {
        byte[]? whole = null;
        Guard.Run(recording, () =>
        {
            var file = File.ReadAllBytes(Path.Combine(Assets.Folder, "sounds", recording.FileName));
            whole = file.Length == FileLength(recording.Length * recording.Variants, recording.Loop)
                ? file
                : throw new InvalidDataException("The sound's file is damaged; build the game again.");
        });
        return whole;
    });

    /// <summary>How many bytes a whole file has.</summary>
    public static long FileLength(int samples, bool isPacked) => isPacked
        ? PackedHead + (PieceHead * ((samples + PieceLength - 1L) / PieceLength)) + (16 * ((samples + 19L) / 20))
        : PlainHead + (samples * 4L);

    private void Unpack(ReadOnlySpan<byte> rest)
    {
        // With a head of its own that tells its length, each piece is a whole file.
        byte[] file = [.. "qoaf"u8, 0, 0, PieceLength >> 8, PieceLength & 0xFF, .. rest[..Math.Min(PieceBytes, rest.Length)]];
        var wave = Raylib.LoadWaveFromMemory(".qoa", file);
        new ReadOnlySpan<short>(wave.Data, (int)Math.Min(wave.SampleCount * wave.Channels, _samples.Length)).CopyTo(_samples);
        Raylib.UnloadWave(wave);
    }
}
