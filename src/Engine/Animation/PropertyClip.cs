using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>
/// A movement of objects and their components, written as values over time. A track is named by the object's path and the
/// property: <c>scale</c>, <c>Icon/position</c>, <c>Icon/CanvasGroup.alpha</c>; <c>position</c>, <c>turn</c>, <c>scale</c>
/// and <c>active</c> are the object's own. Numbers run from one key to the next, everything else changes at its key.
/// </summary>
public sealed class PropertyClip : DataAsset, IClip
{
    public Dictionary<string, PropertyTrack> Tracks = [];

    public bool Loop;

    /// <summary>How values run from key to key.</summary>
    public Ease Ease = Ease.InOutSine;

    /// <summary>Longer than the last key, if it is to rest there.</summary>
    public float Length;

    /// <summary>Calls to the animated object's components by the second.</summary>
    public Dictionary<float, string> Calls = [];

    private ClipEvent[]? _events;

    bool IClip.IsLoop => Loop;

    public float Seconds => Math.Max(Length, Tracks.Values.Select(track => track.End).DefaultIfEmpty().Max());

    IReadOnlyList<ClipEvent> IClip.Events => _events ??= [.. Calls.OrderBy(call => call.Key).Select(call =>
        call.Value.Split(' ', 2) is [var operation, var argument]
            ? new ClipEvent(call.Key, operation, argument)
            : new ClipEvent(call.Key, call.Value, ""))];

    protected internal override void Check(ContentCheck check) =>
        check.Require(Seconds > 0, nameof(Tracks), "a clip needs a key after second 0, or a length");
}

/// <summary>The values of one property, each at its second.</summary>
public sealed class PropertyTrack : IReadsContent
{
    internal List<(float Seconds, ContentNode Value)> Keys { get; } = [];

    internal float End => Keys.Count == 0 ? 0 : Keys[^1].Seconds;

    void IReadsContent.ReadContent(ContentNode node, ContentReader reader)
    {
        if (node.Kind != ContentKind.Map)
        {
            Keys.Add((0, node));
            return;
        }

        foreach (var (time, value) in node.Fields)
        {
            if (float.TryParse(time, CultureInfo.InvariantCulture, out var seconds))
            {
                Keys.Add((seconds, value));
            }
            else
            {
                reader.Problem(value, time, "is no second");
            }
        }

        Keys.Sort(static (one, other) => one.Seconds.CompareTo(other.Seconds));
    }
}
