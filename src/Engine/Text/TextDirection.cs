/*
 * Gives each character a level that tells which way it runs, in the manner of the Unicode
 * bidirectional algorithm. FindLevels takes one paragraph, finds its base direction from the first
 * strong letter, and hands all positions to Resolve. Resolve calls itself for the content of each
 * isolate, then sorts the remaining characters into kinds and narrows these in three steps: weak
 * kinds, brackets, neutrals. The order matters, since each step relies on kinds the one before has
 * settled. What is left is left, right or a number, which Resolve turns into levels.
 */
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>
/// Finds the direction of every character of a paragraph by the Unicode rules, without embeddings and overrides.
/// Even levels run to the right, odd ones to the left.
/// </summary>
public static class TextDirection
{
    private const char LeftToRightIsolate = '\u2066';
    private const char RightToLeftIsolate = '\u2067';
    private const char FirstStrongIsolate = '\u2068';
    private const char PopIsolate = '\u2069';
    /// <summary>
    /// An opening and its closing must stand at the same index in both strings, as ResolveBrackets
    /// matches pairs by that index.
    /// </summary>
    private const string Openings = "([{«‹";
    private const string Closings = ")]}»›";

    /// <summary>
    /// The order counts: the strong kinds come first, so that a comparison with ArabicLetter tells
    /// them from the rest.
    /// </summary>
    private enum Kind : byte
    {
        Left,
        Right,
        ArabicLetter,
        Digit,
        Sign,
        NumberMark,
        ArabicDigit,
        Separator,
        Mark,
        Space,
        Neutral,
    }

    /// <summary>Writes one level per character and answers whether the paragraph starts on the right.</summary>
    public static bool FindLevels(ReadOnlySpan<char> text, Span<byte> levels)
    {
        // The span must be at least as long as the text. Clearing it first makes the early return
        // below a finished answer: all characters at level 0.
        levels.Clear();
        // Nothing below U+0590 runs to the right-hand start, so plain Latin, Greek or Cyrillic
        // text skips the work and its allocations.
        if (!text.ContainsAnyInRange('\u0590', '\uffff'))
        {
            return false;
        }

        var isRightToLeft = FirstStrongIsRight(text);
        var positions = new int[text.Length];
        for (var index = 0; index < positions.Length; index++)
        {
            positions[index] = index;
        }

        Resolve(text, levels, positions, isRightToLeft ? 1 : 0);
        // White space at the end takes the paragraph's own level, so it lies at the end of the
        // line and not inside a run of the other direction.
        for (var index = text.Length - 1; index >= 0 && char.IsWhiteSpace(text[index]); index--)
        {
            levels[index] = (byte)(isRightToLeft ? 1 : 0);
        }

        return isRightToLeft;
    }

    /// <summary>
    /// Looks for the first strong character outside any isolate. Without one the answer is false,
    /// so digits and signs alone run to the right.
    /// </summary>
    private static bool FirstStrongIsRight(ReadOnlySpan<char> text)
    {
        var depth = 0;
        foreach (var character in text)
        {
            if (IsIsolate(character))
            {
                depth++;
            }
            else if (character == PopIsolate)
            {
                // A closing mark without an opening is ignored; a depth below 0 would hide the
                // strong letters that follow.
                depth = Math.Max(0, depth - 1);
            }
            else if (depth == 0 && KindOf(character) is var kind and <= Kind.ArabicLetter)
            {
                return kind != Kind.Left;
            }
        }

        return false;
    }

    private static bool IsIsolate(char character) => character is LeftToRightIsolate or RightToLeftIsolate or FirstStrongIsolate;

    /// <summary>Works on the characters at <paramref name="positions"/>; what stands in an isolate counts as one neutral and is resolved by itself.</summary>
    private static void Resolve(ReadOnlySpan<char> text, Span<byte> levels, ReadOnlySpan<int> positions, int level)
    {
        // Holds the characters at this level, including the marks that open and close isolates but
        // not what stands between them.
        var outer = new List<int>(positions.Length);
        for (var index = 0; index < positions.Length; index++)
        {
            outer.Add(positions[index]);
            var opening = text[positions[index]];
            if (!IsIsolate(opening))
            {
                continue;
            }

            var first = index + 1;
            var depth = 1;
            for (index = first; index < positions.Length; index++)
            {
                var character = text[positions[index]];
                depth += IsIsolate(character) ? 1 : character == PopIsolate ? -1 : 0;
                if (depth == 0)
                {
                    break;
                }
            }

            // An isolate that is never closed reaches to the end of the positions.
            var inner = positions[first..Math.Min(index, positions.Length)];
            if (inner.Length > 0)
            {
                // The positions are an unbroken ascending stretch, so a slice from the first to
                // the last holds exactly the isolate's text.
                var isRight = opening == RightToLeftIsolate
                    || (opening == FirstStrongIsolate && FirstStrongIsRight(text.Slice(inner[0], inner[^1] - inner[0] + 1)));
                // Goes up to the next odd level for right and the next even one for left: from 0
                // to 1 or 2, from 1 to 3 or 2.
                Resolve(text, levels, inner, isRight ? (level + 1) | 1 : (level + 2) & ~1);
            }

            // Steps back so that the loop's own increment lands on the closing mark, which then
            // joins the outer characters.
            index--;
        }

        var kinds = new Kind[outer.Count];
        for (var index = 0; index < kinds.Length; index++)
        {
            kinds[index] = KindOf(text[outer[index]]);
        }

        var own = level % 2 == 0 ? Kind.Left : Kind.Right;
        ResolveWeak(kinds, own);
        ResolveBrackets(text, outer, kinds, own);
        ResolveNeutral(kinds, own);
        for (var index = 0; index < kinds.Length; index++)
        {
            // On an even level, right goes up by one and numbers by two; on an odd one, all but
            // right goes up by one. So a number in a paragraph from the right has level 2 and
            // still reads left to right.
            var raised = own == Kind.Left
                ? kinds[index] switch { Kind.Left => 0, Kind.Right => 1, _ => 2 }
                : kinds[index] == Kind.Right ? 0 : 1;
            levels[outer[index]] = (byte)(level + raised);
        }
    }

    /// <summary>
    /// Settles marks, numbers and the signs around them. Afterwards only left, right, the two digit
    /// kinds and neutral remain.
    /// </summary>
    private static void ResolveWeak(Kind[] kinds, Kind own)
    {
        var previous = own;
        for (var index = 0; index < kinds.Length; index++)
        {
            // A mark takes the kind of the character before it, or the own direction at the start;
            // several in a row all take the same.
            previous = kinds[index] = kinds[index] == Kind.Mark ? previous : kinds[index];
        }

        var strong = own;
        for (var index = 0; index < kinds.Length; index++)
        {
            if (kinds[index] <= Kind.ArabicLetter)
            {
                strong = kinds[index];
            }
            else if (kinds[index] == Kind.Digit && strong == Kind.ArabicLetter)
            {
                // Must happen before ArabicLetter is folded into Right below, since digits after
                // other right-running letters stay as they are.
                kinds[index] = Kind.ArabicDigit;
            }
        }

        // A single sign or separator between two digits of one kind joins them: the comma in
        // "1,234" becomes a digit, while both in "1,,2" stay separators. The bounds ensure that
        // both neighbours exist.
        for (var index = 1; index < kinds.Length - 1; index++)
        {
            var (before, after) = (kinds[index - 1], kinds[index + 1]);
            var joinsNumbers = kinds[index] switch
            {
                Kind.Sign => before == Kind.Digit,
                Kind.Separator => before is Kind.Digit or Kind.ArabicDigit,
                _ => false,
            };
            if (joinsNumbers && before == after)
            {
                kinds[index] = before;
            }
        }

        for (var index = 0; index < kinds.Length; index++)
        {
            if (kinds[index] != Kind.NumberMark)
            {
                continue;
            }

            var end = index;
            while (end < kinds.Length && kinds[end] == Kind.NumberMark)
            {
                end++;
            }

            // The whole run joins a number on either side, as in "$5" or "5%"; away from one it is
            // neutral.
            var joinsNumber = (index > 0 && kinds[index - 1] == Kind.Digit) || (end < kinds.Length && kinds[end] == Kind.Digit);
            Array.Fill(kinds, joinsNumber ? Kind.Digit : Kind.Neutral, index, end - index);
            index = end - 1;
        }

        strong = own;
        for (var index = 0; index < kinds.Length; index++)
        {
            kinds[index] = kinds[index] switch
            {
                Kind.ArabicLetter => Kind.Right,
                Kind.Sign or Kind.Separator or Kind.Space => Kind.Neutral,
                Kind.Digit when strong == Kind.Left => Kind.Left,
                var kind => kind,
            };
            if (kinds[index] is Kind.Left or Kind.Right)
            {
                strong = kinds[index];
            }
        }
    }

    /// <summary>A pair of brackets takes the direction of what it holds.</summary>
    private static void ResolveBrackets(ReadOnlySpan<char> text, List<int> positions, Kind[] kinds, Kind own)
    {
        // Openings still waiting for their closing, the innermost on top.
        var open = new Stack<(int Index, int Shape)>();
        for (var index = 0; index < kinds.Length; index++)
        {
            var character = text[positions[index]];
            if (Openings.IndexOf(character) is var opened and >= 0)
            {
                open.Push((index, opened));
                continue;
            }

            var closed = Closings.IndexOf(character);
            if (closed < 0 || !open.Any(bracket => bracket.Shape == closed))
            {
                continue;
            }

            var pair = open.Pop();
            // Openings passed over on the way to the match stay unpaired: in "(a[b)" the square
            // bracket is dropped.
            while (pair.Shape != closed)
            {
                pair = open.Pop();
            }

            var inside = kinds.AsSpan(pair.Index + 1, index - pair.Index - 1);
            var holdsOwn = false;
            var holdsOther = false;
            foreach (var kind in inside)
            {
                // Numbers count as right here, as Strength treats all but Left so.
                holdsOwn |= kind != Kind.Neutral && Strength(kind) == own;
                holdsOther |= kind != Kind.Neutral && Strength(kind) != own;
            }

            if (holdsOwn || holdsOther)
            {
                // Own direction inside wins. With only the other one inside, the text before
                // decides: in a left paragraph "(אב)" turns right after a Hebrew word but stays
                // left after a Latin one. A pair with nothing strong inside stays neutral for
                // ResolveNeutral.
                kinds[pair.Index] = kinds[index] = holdsOwn ? own : StrongBefore(kinds, pair.Index, own);
            }
        }
    }

    private static Kind StrongBefore(Kind[] kinds, int index, Kind own)
    {
        while (--index >= 0)
        {
            if (kinds[index] != Kind.Neutral)
            {
                return Strength(kinds[index]);
            }
        }

        return own;
    }

    /// <summary>
    /// A stretch of neutrals between two equal directions takes that direction, else the own one;
    /// the ends of the text count as own. In a left paragraph the space between two Hebrew words
    /// turns right, the one between Hebrew and Latin stays left.
    /// </summary>
    private static void ResolveNeutral(Kind[] kinds, Kind own)
    {
        for (var index = 0; index < kinds.Length; index++)
        {
            if (kinds[index] != Kind.Neutral)
            {
                continue;
            }

            var end = index;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
            {
                end++;
            }

            var before = index == 0 ? own : Strength(kinds[index - 1]);
            var after = end == kinds.Length ? own : Strength(kinds[end]);
            Array.Fill(kinds, before == after ? before : own, index, end - index);
            index = end - 1;
        }
    }

    /// <summary>
    /// Digits count as right, so callers must sort out neutrals first.
    /// </summary>
    private static Kind Strength(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;

    /// <summary>
    /// The cases go from special to general, and the order matters: the listed characters would
    /// otherwise be judged by their category or block.
    /// </summary>
    private static Kind KindOf(char character)
    {
        switch (character)
        {
            case < '\u0080':
                return char.IsAsciiLetter(character) ? Kind.Left
                    : char.IsAsciiDigit(character) ? Kind.Digit
                    : character switch
                    {
                        '+' or '-' => Kind.Sign,
                        '#' or '$' or '%' => Kind.NumberMark,
                        ',' or '.' or ':' or '/' => Kind.Separator,
                        ' ' or '\t' => Kind.Space,
                        _ => Kind.Neutral,
                    };
            case >= '\u0660' and <= '\u0669' or '\u066b' or '\u066c':
                return Kind.ArabicDigit;
            case >= '\u06f0' and <= '\u06f9':
                return Kind.Digit;
            case '\u060c':
                return Kind.Separator;
            case '\u066a':
                return Kind.NumberMark;
            // These have the category of format characters and would end as Left in the last
            // switch.
            case >= '\u2066' and <= '\u2069':
                return Kind.Neutral;
            case '\u200f':
                return Kind.Right;
        }

        var category = char.GetUnicodeCategory(character);
        switch (category)
        {
            // Asked before the blocks below, or Hebrew and Arabic vowel points would count as
            // letters.
            case UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark:
                return Kind.Mark;
            case UnicodeCategory.CurrencySymbol:
                return Kind.NumberMark;
            case UnicodeCategory.SpaceSeparator:
                return Kind.Space;
        }

        // Halves of a surrogate pair fall through to Left, so both always get the same level.
        return character switch
        {
            >= '\u0590' and < '\u0600' or >= '\u07c0' and < '\u0860' or >= '\ufb1d' and < '\ufb50' => Kind.Right,
            >= '\u0600' and < '\u07c0' or >= '\u0860' and < '\u0900' or >= '\ufb50' and < '\ufe00' or >= '\ufe70' and < '\uff00' => Kind.ArabicLetter,
            _ => category is >= UnicodeCategory.ConnectorPunctuation and <= UnicodeCategory.OtherSymbol ? Kind.Neutral : Kind.Left,
        };
    }
}
