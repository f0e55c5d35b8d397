namespace Bramblemane.Game;

/// <summary>The layout of a midwinter happening: no tokens, a bar true to scale, and points that count on past the goal.</summary>
public sealed class ChristmasCommunityQuestWindow : ThemedCommunityQuestWindow
{
    protected override int GetShownPoints(CommunityQuest quest) => quest.CurrentPoints;

    protected override float GetFill(CommunityQuest quest) => Math.Min(1, (float)quest.CurrentPoints / quest.MaximumPoints);

    protected override float PlaceOf(int index, CommunityQuest quest) =>
        (float)quest.CommunityQuestRewards[index].UnlockAtCollectedAmount / quest.MaximumPoints;
}
