namespace Bramblemane.Game;

/// <summary>Something an animal is good at; it may contain lesser skills.</summary>
public sealed class Skill : IdentifiedAsset;
