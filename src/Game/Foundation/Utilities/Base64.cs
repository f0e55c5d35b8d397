using System.Text;

namespace Bramblemane.Game;

/// <summary>Bytes as text. The form that is safe in addresses has "-" and "_" for "+" and "/", and keeps its padding.</summary>
public static class Base64
{
    public static string Encode(string data, bool urlsafe) => Encode(Encoding.UTF8.GetBytes(data), urlsafe);

    public static string Encode(byte[] data, bool urlsafe)
    {
        var text = Convert.ToBase64String(data);
        return urlsafe ? text.Replace('/', '_').Replace('+', '-') : text;
    }

    /// <summary>Throws a <see cref="FormatException"/> for what is no such text.</summary>
    public static byte[] Decode(string data, bool urlsafe) =>
        Convert.FromBase64String(urlsafe ? data.Replace('_', '/').Replace('-', '+') : data);

    public static string DecodeAsString(string data, bool urlsafe) => Encoding.UTF8.GetString(Decode(data, urlsafe));
}
