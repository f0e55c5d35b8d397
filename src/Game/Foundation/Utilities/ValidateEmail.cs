using System.Text.RegularExpressions;

namespace Bramblemane.Game;

/// <summary>Tells an e-mail address from a slip of the keyboard, before a report is sent under it.</summary>
public static partial class ValidateEmail
{
    /// <summary>Control characters are refused: the text goes into the head of a mail.</summary>
    public static bool Validate(string? email) =>
        email?.Trim() is { Length: > 0 } address && !address.Any(char.IsControl) && Address().IsMatch(address);

    /// <summary>A bare address, or a name followed by an address in angle brackets.</summary>
    [GeneratedRegex(
        """
        ^((?>[a-zA-Z\d!#$%&'*+\-/=?^_{|}~]+\x20*|"((?=[\x01-\x7f])[^"\]|\[\x01-\x7f])*"\x20*)*(?<angle><))?((?!\.)(?>\.?[a-zA-Z\d!#$%&'*+\-/=?^_{|}~]+)+|"((?=[\x01-\x7f])[^"\]|\[\x01-\x7f])*")@(((?!-)[a-zA-Z\d\-]+(?<!-)\.)+[a-zA-Z]{2,}|\[(((?(?<!\[)\.)(25[0-5]|2[0-4]\d|[01]?\d?\d)){4}|[a-zA-Z\d\-]*[a-zA-Z\d]:((?=[\x01-\x7f])[^\\[\]]|\[\x01-\x7f])+)\])(?(angle)>)$
        """,
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Address();
}
