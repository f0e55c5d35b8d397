using System.Buffers.Text;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Game;

/// <summary>
/// The text of a save: fields between commas, in turns a key and its value, each as URL-safe Base64. The last pair is a
/// checksum over all before it, so that a damaged file is noticed and not played.
/// </summary>
public static class SaveText
{
    private static readonly byte[] EncodedChecksumKey = Encode("__CS"u8);
    private static readonly int SealLength = SealOf([]).Length;

    public static byte[] Encode(ReadOnlySpan<byte> text)
    {
        var encoded = new byte[(text.Length + 2) / 3 * 4];
        encoded.AsSpan(Base64Url.EncodeToUtf8(text, encoded)).Fill((byte)'=');
        return encoded;
    }

    /// <summary>The parts one after the other, and their checksum.</summary>
    public static byte[] Join(IReadOnlyList<byte[]> parts, char separator = ',')
    {
        var text = new byte[parts.Sum(part => part.Length + 1) - 1 + SealLength];
        var end = 0;
        foreach (var part in parts)
        {
            part.CopyTo(text, end);
            end += part.Length;
            text[end++] = (byte)separator;
        }

        SealOf(text.AsSpan(0, end - 1)).CopyTo(text, end - 1);
        return text;
    }

    /// <summary>A text without its checksum is never whole: nothing tells it from one that was cut short.</summary>
    public static bool IsWhole(ReadOnlySpan<byte> text) => text.Length >= SealLength && text.EndsWith(SealOf(text[..^SealLength]));

    /// <summary>What was joined, or nothing for a text that is not whole.</summary>
    public static string[] Split(ReadOnlySpan<byte> text, char separator = ',') =>
        IsWhole(text) ? Encoding.ASCII.GetString(text[..^SealLength]).Split(separator) : [];

    /// <summary>False for a text that is cut short, altered or no save at all; nothing of it is to be used then.</summary>
    public static bool TryDecodeJson(ReadOnlySpan<byte> text, out string[] fields)
    {
        fields = Split(text);
        if (fields.Length == 0 || fields.Length % 2 != 0 || !Array.TrueForAll(fields, field => Base64Url.IsValid(field)))
        {
            return false;
        }

        fields = Array.ConvertAll(fields, field => Encoding.UTF8.GetString(Base64Url.DecodeFromChars(field)));
        return true;
    }

    /// <summary>0 for decoded fields without a version that can be read.</summary>
    public static long VersionIn(string[] fields) =>
        fields.Chunk(2).LastOrDefault(pair => pair[0] == DataCollection.KeyDataVersion) is { } pair
        && long.TryParse(pair[1], CultureInfo.InvariantCulture, out var version)
            ? version
            : 0;

    private static byte[] SealOf(ReadOnlySpan<byte> text) =>
        [(byte)',', .. EncodedChecksumKey, (byte)',', .. Encode(Encoding.ASCII.GetBytes(Convert.ToHexString(SHA256.HashData(text))))];
}
