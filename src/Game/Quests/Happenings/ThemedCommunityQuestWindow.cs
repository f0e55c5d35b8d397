namespace Bramblemane.Game;

/// <summary>A layout made for one happening, in which a tap on a reward lifts it out beside a bubble.</summary>
public abstract class ThemedCommunityQuestWindow : CommunityQuestWindowBase
{
    [Authored]
    [Required]
    private TextBubble _leftTextBubble = null!;

    [Authored]
    [Required]
    private TextBubble _rightTextBubble = null!;

    [Authored]
    [Required]
    private Transform _bubbleParentObj = null!;

    public override void Setup(CommunityQuest quest, string timeLeft)
    {
        base.Setup(quest, timeLeft);
        foreach (var marker in Markers)
        {
            marker.Button.Clicked.Add(_ => HighlightObject(marker.SceneObject, marker.GetHeader(), marker.GetBody()));
        }
    }

    /// <summary>The first reward has no room for a bubble at its left.</summary>
    public void HighlightObject(SceneObject targetObj, string headerText, string bodyText)
    {
        _bubbleParentObj.SceneObject.ActiveSelf = true;
        _bubbleParentObj.Position = targetObj.Transform.Position;
        var (shown, hidden) = targetObj == Markers[0].SceneObject ? (_rightTextBubble, _leftTextBubble) : (_leftTextBubble, _rightTextBubble);
        hidden.SceneObject.ActiveSelf = false;
        shown.HighlightObject(targetObj, headerText, bodyText);
    }

    public void HideHighlight() => _bubbleParentObj.SceneObject.ActiveSelf = false;
}
