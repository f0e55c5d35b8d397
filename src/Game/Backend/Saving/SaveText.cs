using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Game;

/// <summary>
/// The text of a save: fields between commas, in turns a key and its value, each as URL-safe Base64. The last pair is a
/// checksum over all before it, so that a damaged file is noticed and not played.
/// </summary>
public static class SaveText
{
    private const string ChecksumKey = "__CS";
    private static readonly string EncodedChecksumKey = Encode(ChecksumKey);

    public static string Encode(string text) =>
        Convert.ToBase64String(Encoding.UTF8.GetBytes(text)).Replace('/', '_').Replace('+', '-');

    public static string Join(IEnumerable<string> encodedFields)
    {
        var text = string.Join(',', encodedFields);
        return $"{text},{EncodedChecksumKey},{ChecksumOf(text)}";
    }

    /// <summary>False for a text that is cut short, altered or no save at all; nothing of it is to be used then.</summary>
    public static bool TryDecodeJson(string text, out string[] fields)
    {
        fields = text.Split(',');
        if (fields.Length % 2 != 0 || !IsWhole(text, fields))
        {
            return false;
        }

        try
        {
            for (var index = 0; index < fields.Length; index++)
            {
                fields[index] = Encoding.UTF8.GetString(Convert.FromBase64String(fields[index].Replace('_', '/').Replace('-', '+')));
            }
        }
        catch (FormatException)
        {
            return false;
        }

        return true;
    }

    /// <summary>Texts without a checksum are taken as they are.</summary>
    private static bool IsWhole(string text, string[] fields) =>
        fields[^2] != EncodedChecksumKey || fields[^1] == ChecksumOf(text[..^(fields[^1].Length + fields[^2].Length + 2)]);

    private static string ChecksumOf(string text) => Encode(Convert.ToHexString(SHA256.HashData(Encoding.ASCII.GetBytes(text))));
}
