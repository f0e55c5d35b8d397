namespace Bramblemane.Game;

/// <summary>Somebody who can speak, be asked for and be a friend.</summary>
public abstract class ActorProfile : IdentifiedAsset;
