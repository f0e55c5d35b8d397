/*
 * Turns the text of a condition into alternatives, each a list of terms, and tests them against an
 * animator's values. Parse splits at " or " first and at " and " second, so "and" binds tighter
 * and there are no brackets. It looks up each parameter's index once, so Take works with numbers
 * alone. Mistakes in the text go to the caller's list instead of being thrown, so one pass can
 * gather several.
 */
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>
/// The condition of a transition between states, written as text: "Forward > 0.1 and not Mounted or ForceMount". "end" is
/// true when the state's clip has played through once, "end 0.8" at that share of it.
/// </summary>
internal sealed class AnimatorCondition
{
    private readonly List<List<Term>> _alternatives = [];

    private enum Comparison
    {
        Above,
        Below,
        AtLeast,
        AtMost,
        Equal,
        Different,
        End,
    }

    /// <summary>Adds what is wrong with the text to <paramref name="problems"/>; such terms never hold.</summary>
    public static AnimatorCondition Parse(string text, AnimatorParameters parameters, List<string> problems)
    {
        var condition = new AnimatorCondition();
        foreach (var alternative in text.Split(" or "))
        {
            condition._alternatives.Add([.. alternative.Split(" and ").Select(term => ParseTerm(term.Trim(), parameters, problems))]);
        }

        return condition;
    }

    /// <summary>Tests the values and uses up the triggers that made it true.</summary>
    public bool Take(AnimatorParameters.Values values, float playedShare)
    {
        // Alternatives are tried in the order of the text and the first that holds wins. Only its
        // triggers are used up; one named in another alternative alone stays set for a later test.
        foreach (var terms in _alternatives)
        {
            if (!Holds(terms, values, playedShare))
            {
                continue;
            }

            foreach (var term in terms)
            {
                // Terms for "end" carry -1 and parameters of other kinds keep their value, so both
                // pass through here unchanged.
                values.UseUp(term.Parameter);
            }

            return true;
        }

        return false;
    }

    private static bool Holds(List<Term> terms, AnimatorParameters.Values values, float playedShare)
    {
        foreach (var term in terms)
        {
            var value = term.Comparison == Comparison.End ? playedShare : values.Read(term.Parameter);
            var holds = term.Comparison switch
            {
                Comparison.Above => value > term.Value,
                Comparison.Below => value < term.Value,
                Comparison.AtLeast or Comparison.End => value >= term.Value,
                Comparison.AtMost => value <= term.Value,
                Comparison.Equal => value == term.Value,
                _ => value != term.Value,
            };
            if (!holds)
            {
                return false;
            }
        }

        return true;
    }

    private static Term ParseTerm(string text, AnimatorParameters parameters, List<string> problems)
    {
        // A name that stands alone may have blanks in it.
        var words = parameters.IndexOf(text) >= 0 ? [text] : text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // "end" is tested before parameters, so it keeps this meaning even if a parameter has that
        // name. Alone it stands for a share of 1; "end 0.8" holds from 0.8 on.
        if (words is ["end"] or ["end", _])
        {
            return new Term(-1, Comparison.End, words.Length == 1 ? 1 : Number(words[1]));
        }

        var name = words is ["not", _] ? words[1] : words.Length > 0 ? words[0] : "";
        var parameter = parameters.IndexOf(name);
        if (parameter < 0)
        {
            problems.Add($"there is no parameter \"{name}\"");
        }

        // A bare name means "not 0" and "not" means "equal to 0", which suits bools and triggers,
        // stored as 1 and 0. "Forward > 0.1" has three words and becomes Above with 0.1.
        return words switch
        {
            ["not", _] => new Term(parameter, Comparison.Equal, 0),
            [_] => new Term(parameter, Comparison.Different, 0),
            [_, var sign, var value] => new Term(parameter, Sign(sign), Number(value)),
            _ => Wrong(),
        };

        Term Wrong()
        {
            problems.Add($"\"{text}\" is no condition");
            // No finite share reaches infinity, so this term blocks its own alternative while the
            // others can still hold.
            return new Term(-1, Comparison.End, float.PositiveInfinity);
        }

        Comparison Sign(string sign)
        {
            switch (sign)
            {
                case ">": return Comparison.Above;
                case "<": return Comparison.Below;
                case ">=": return Comparison.AtLeast;
                case "<=": return Comparison.AtMost;
                case "=" or "==": return Comparison.Equal;
                case "!=": return Comparison.Different;
            }

            problems.Add($"\"{sign}\" in \"{text}\" is no comparison");
            // Some comparison has to be returned so that parsing goes on and the number after the
            // sign is checked too.
            return Comparison.Equal;
        }

        float Number(string value)
        {
            // The invariant culture reads "0.8" alike on every system. After a failure, number is
            // 0.
            if (!float.TryParse(value, CultureInfo.InvariantCulture, out var number))
            {
                problems.Add($"\"{value}\" in \"{text}\" is no number");
            }

            return number;
        }
    }

    private readonly record struct Term(int Parameter, Comparison Comparison, float Value);
}
