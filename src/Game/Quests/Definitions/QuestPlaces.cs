namespace Bramblemane.Game;

/// <summary>Where a task takes place; maps mark it.</summary>
public sealed class QuestArea : IdentifiedAsset;

/// <summary>What in the world a task points at.</summary>
public sealed class QuestObjective : IdentifiedAsset;
