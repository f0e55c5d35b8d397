/*
 * Gathers the labels that are shown at the moment of the call, then describes what is wrong with
 * them while the caller enumerates the result. Labels without glyphs are only asked whether they
 * should have had words. The others go through checks of words, room, place and overlap, and the
 * first fault found ends the checks, so a label is reported once at most. The geometry rests on
 * three measures: the ink of a label, the ground it is written on and the view left by the
 * clipping above it.
 */
using System.Text.RegularExpressions;
using Bramblemane.Game;

namespace Bramblemane.Harness;

/// <summary>Finds what is wrong with the words on the screen, as far as that can be told without eyes.</summary>
public static partial class Proofreader
{
    /// <summary>What may stick out unnoticed, in units.</summary>
    private const float Slack = 1.5f;

    /// <summary>The share of a line's height, above and below, that holds no ink.</summary>
    private const float Leading = 0.3f;

    private static readonly Rect Screen = new(0, 0, Display.Width, Display.Height);

    /// <summary>
    /// Filled by the first call of IsLeftInEnglish and kept from then on. It is a lookup since
    /// several keys may share one English text.
    /// </summary>
    private static ILookup<string, string>? _keysOfEnglish;

    public static IEnumerable<string> FindFaults(SceneObject? within = null)
    {
        var labels = (within?.GetAllInChildren<Label>() ?? SceneLoader.FindAll<Label>()).Where(IsShown).ToArray();
        // Keeps the order of the labels, on which FindOverlap relies to tell earlier from later.
        var written = Array.FindAll(labels, label => label.Layout.Glyphs.Count > 0);
        return labels.Except(written).Where(IsMissed).Select(label => $"{label.SceneObject.Path} is empty").Concat(
            from label in written
            let fault = FindFaultOfWords(label) ?? FindFaultOfRoom(label)
                ?? (IsOnScreen(label) ? FindFaultOfPlace(label) ?? FindOverlap(label, written) : null)
            where fault is not null
            select $"{label.SceneObject.Path} {fault}: \"{label.Text}\"");
    }

    private static string? FindFaultOfWords(Label label)
    {
        var (text, texts) = (label.Layout.Text, LocalizationManager.Instance!);
        // A name offered in the naming window may rightly be the same in every language.
        var isName = label.SceneObject.GetInParents<NamingWindow>() is not null && label.SceneObject.GetInParents<TextSpinArea>() is not null;
        // Glyph 0 is what a font gives for a character it lacks.
        return label.Layout.Glyphs.Exists(glyph => glyph.Id == 0) ? "has a letter that no font knows"
            : KeyOrMark().IsMatch(text) ? "shows a key, a mark or a placeholder"
            : texts.LanguageCode != "en" && !isName && IsLeftInEnglish(label.Text, texts) ? "is not translated"
            : Arabic().IsMatch(text) && label.LineCount > 1 && label.Align.Shares().X == (label.Rectangle.BeginsRight ? 1 : 0) ? "begins at the left"
            : ArabicAfterLatin().IsMatch(text) ? "runs from left to right, as its first letter does"
            : null;
    }

    private static string? FindFaultOfRoom(Label label)
    {
        var (size, room) = (label.Layout.Size, label.Rectangle.Size);
        // Height counts only from the second line on, and may exceed the room by the inkless
        // share: 6 units at size 20.
        var isCramped = size.X > room.X + Slack || (label.LineCount > 1 && size.Y > room.Y + (label.Size * Leading));
        return label.Layout.IsCut ? "is cut short" : isCramped ? $"needs {size:F0} and has {room:F0}" : null;
    }

    private static string? FindFaultOfPlace(Label label)
    {
        // In a list, words may lie out of view until scrolled to, so only the width is checked
        // there, and only if the list does not scroll sideways.
        var (ink, list) = (InkOf(label), label.SceneObject.GetInParents<ScrollView>());
        return list is null && GroundOf(label).WorldRect is var panel && panel.Contains(ink.Center) && !Holds(panel, ink) ? "sticks out of its ground"
            : list is null && !Holds(ViewOf(label), ink) ? "is partly out of view"
            : list is { Horizontal: false } && (ink.XMin < list.View.WorldRect.XMin || ink.XMax > list.View.WorldRect.XMax) ? "is wider than its list"
            : null;
    }

    private static string? FindOverlap(Label label, Label[] all)
    {
        var (seen, ground) = (InkOf(label).Cut(ViewOf(label)), GroundOf(label));
        // Only earlier labels are compared, so a pair is not reported from both sides. Parts that
        // are clipped away do not count.
        var other = all.TakeWhile(earlier => earlier != label).FirstOrDefault(earlier =>
            GroundOf(earlier) == ground && InkOf(earlier).Cut(ViewOf(earlier)).Cut(seen) is { Width: > Slack, Height: > Slack });
        return other is null ? null : $"lies on \"{other.Text}\"";
    }

    /// <summary>The content check asks for a translation of every key, so this finds those that were read too early and kept.</summary>
    private static bool IsLeftInEnglish(string text, LocalizationManager texts)
    {
        _keysOfEnglish ??= Assets.AllOf<LocalizationAsset>().Where(table => table.LanguageCode == "en").SelectMany(table => table.Texts)
            .ToLookup(english => english.Value, english => english.Key);
        // With two keys for one English text, a single translation that equals it is enough to
        // clear the label.
        return _keysOfEnglish.Contains(text) && _keysOfEnglish[text].All(key => texts.Get(key) != text);
    }

    /// <summary>Notes and counts may have nothing to say; a heading and the only caption of a button may not.</summary>
    private static bool IsMissed(Label label) => label.SceneObject.Name is "title" or "name"
        || label.Transform.Parent is { Children.Count: 1 } button && button.SceneObject.Get<Button>() is not null;

    /// <summary>
    /// Words beyond the view still count as shown inside a list, since scrolling can reach them.
    /// </summary>
    private static bool IsShown(Label label) => label is { IsActiveAndEnabled: true, Color.A: > 0 }
        && label.SceneObject.GetInParents<Canvas>() is not null
        && Above(label).All(part => part.Get<CanvasGroup>() is not { Enabled: true, Alpha: < 0.5f })
        && (!IsOnScreen(label) || label.SceneObject.GetInParents<ScrollView>() is not null || label.Rectangle.WorldRect.Overlaps(ViewOf(label)));

    private static bool IsOnScreen(Label label) => label.SceneObject.GetInParents<Canvas>() is not WorldCanvas;

    private static Rect InkOf(Label label)
    {
        var (lines, air) = (label.TextRect, new Vector2(0, label.Size * Leading));
        // The corners are sorted again after the transform, which may have turned or mirrored
        // them.
        var from = label.Transform.ToWorld(new Vector3(lines.Min + air, 0)).AsVector2();
        var to = label.Transform.ToWorld(new Vector3(lines.Max - air, 0)).AsVector2();
        return Rect.Between(Vector2.Min(from, to), Vector2.Max(from, to));
    }

    /// <summary>The button, card or page that it is written on; else its canvas.</summary>
    private static RectTransform GroundOf(Label label) =>
        (RectTransform)Above(label).First(IsGround).Transform;

    /// <summary>
    /// A canvas always counts, so the search in GroundOf ends for any label that passed IsShown.
    /// </summary>
    private static bool IsGround(SceneObject part) =>
        part.Get<Image>() is { Sprite: Panel or null, Enabled: true } || part.Get<Canvas>() is not null
        || part.Transform.Parent?.SceneObject.Get<Tooltip>() is not null;

    private static Rect ViewOf(Label label) => Above(label)
        .Where(part => part.Get<ClipArea>() is { Enabled: true })
        .Aggregate(Screen, (view, part) => view.Cut(((RectTransform)part.Transform).WorldRect));

    /// <summary>
    /// Shrinking by a negative amount widens the outer rectangle by the slack.
    /// </summary>
    private static bool Holds(Rect outer, Rect inner) => outer.Shrink(-Slack) is var room && room.Contains(inner.Min) && room.Contains(inner.Max);

    /// <summary>
    /// Starts with the label's own object and goes outwards, so GroundOf finds the nearest ground.
    /// </summary>
    private static IEnumerable<SceneObject> Above(Label label)
    {
        for (var part = label.Transform; part is not null; part = part.Parent)
        {
            yield return part.SceneObject;
        }
    }

    /// <summary>
    /// Matches, for example, "SHOP_TITLE", "{0" and "&lt;b&gt;".
    /// </summary>
    [GeneratedRegex(@"[A-Z]{2,}_[A-Z0-9]|\{\d|</?[a-z]+[>=]")]
    private static partial Regex KeyOrMark();

    [GeneratedRegex(@"\p{IsArabic}")]
    private static partial Regex Arabic();

    /// <summary>
    /// Skips digits and signs before the first letter: "3 Gold" followed by Arabic matches.
    /// </summary>
    [GeneratedRegex(@"^\P{L}*[A-Za-z].*\p{IsArabic}")]
    private static partial Regex ArabicAfterLatin();
}
