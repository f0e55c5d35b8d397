namespace Bramblemane.Game;

/// <summary>What everybody gathers for together while a happening runs.</summary>
public sealed class CommunityQuest : DataAsset;
