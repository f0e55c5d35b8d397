using System.Globalization;
using System.Text.RegularExpressions;

namespace Bramblemane.Game;

/// <summary>Lays out the latest news as texts with pictures between them.</summary>
public sealed partial class NewsWindow : ReadingWindow
{
    private readonly List<Label> _texts = [];
    private readonly List<(Image Image, Vector2 SizeInRowWidths)> _pictures = [];

    [Inject]
    private CDNManager _cdnManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    /// <summary>Shows the first text; later ones are copies of it.</summary>
    [Required]
    [Authored]
    private Label _body = null!;

    /// <summary>A row with one picture, which is laid out by the row's alignment.</summary>
    [Required]
    [Authored]
    private Template _templateImageContainer = null!;

    protected override IEnumerable<Label> Texts => _texts;

    /// <summary>An item that begins with a brace carries data for something else.</summary>
    public static bool IsShown(NewsItem item) => !item.Body.StartsWith('{');

    /// <summary>
    /// Cuts a text at its pictures, written <c>&lt;cdnimage path="gate.png" align="center" width="50"&gt;</c>. What is no
    /// whole tag stays text, and a size that is no number counts as 100.
    /// </summary>
    public static List<TextData> ParseText(string text)
    {
        var blocks = new List<TextData>();
        var start = 0;
        foreach (Match tag in ImageTag().Matches(text))
        {
            AddText(text[start..tag.Index]);
            start = tag.Index + tag.Length;
            var arguments = Argument().Matches(tag.Value).ToLookup(match => match.Groups[1].Value, match => match.Groups[2].Value);
            blocks.Add(new TextData(
                "",
                arguments["path"].LastOrDefault() ?? "",
                PercentOf("width"),
                PercentOf("height"),
                arguments["align"].LastOrDefault() switch { "center" => 1, "right" => 2, _ => 0 }));

            int PercentOf(string name) =>
                int.TryParse(arguments[name].LastOrDefault(), CultureInfo.InvariantCulture, out var percent) && percent > 0 ? percent : 100;
        }

        AddText(text[start..]);
        return blocks;

        void AddText(string part)
        {
            if (!string.IsNullOrWhiteSpace(part))
            {
                blocks.Add(new TextData(part));
            }
        }
    }

    public void SetupNewsItems(IReadOnlyList<NewsItem> newsItems)
    {
        var text = string.Concat(newsItems.Where(IsShown).Select(item =>
            $"<style=item title>{TextSource.Translate(item.Title)}</>\n"
            + $"<style=small>{(item.Timestamp + Clock.UtcOffset).ToString("g", _localizationManager.Culture)}</>\n\n{TextSource.Translate(item.Body)}\n\n\n"));
        foreach (var block in ParseText(text))
        {
            if (block.Image.Length > 0)
            {
                AddImage(block);
            }
            else if (block.Text.Length > 0)
            {
                AddText(block.Text.Trim());
            }
        }
    }

    /// <summary>A row has no width before its first layout, and loses some when the scroll bar comes.</summary>
    protected override void OnLateStep()
    {
        foreach (var (image, size) in _pictures)
        {
            image.Rectangle.SizeDelta = size * ((RectTransform)image.Transform.Parent!).Size.X;
        }
    }

    private void AddText(string text)
    {
        var label = _texts.Count == 0 ? _body : Template.Copy(_body.SceneObject, _body.Transform.Parent).Require<Label>();
        label.Text = text;
        _texts.Add(label);
    }

    /// <summary>The row stays empty when its picture cannot be had.</summary>
    private void AddImage(TextData block)
    {
        var row = _templateImageContainer.Instantiate(_body.Transform.Parent);
        row.Require<LayoutGroup>().Align = (Alignment)((int)Alignment.Left + block.Alignment);
        var image = row.RequireInChildren<Image>(inactiveToo: true);
        image.SceneObject.ActiveSelf = false;
        _cdnManager.LoadImage(block.Image, (_, picture) =>
        {
            if (picture is null || !row.IsAlive())
            {
                return;
            }

            _pictures.Add((image, new Vector2(1, picture.Size.Y / picture.Size.X * block.Height / 100) * block.Width / 100));
            image.Sprite = picture;
            image.SceneObject.ActiveSelf = true;
        });
    }

    [GeneratedRegex("<cdnimage [^>]*>")]
    private static partial Regex ImageTag();

    [GeneratedRegex("([a-z]+)\\s*=\\s*\"([^\"]*)\"")]
    private static partial Regex Argument();

    /// <summary>One part of the news: a text, or a picture with its size in per cent and its side: left, centre, right.</summary>
    public readonly record struct TextData(string Text, string Image = "", int Width = 100, int Height = 100, int Alignment = 0);
}
