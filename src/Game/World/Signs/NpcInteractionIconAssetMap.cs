namespace Bramblemane.Game;

/// <summary>The picture for everything that somebody can have for the player.</summary>
public sealed class NpcInteractionIconAssetMap : AssetMapAsset<NPCInteractionType, Sprite>;
