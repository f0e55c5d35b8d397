namespace Bramblemane.Game;

/// <summary>Shows an advert when the player asks for one.</summary>
public sealed class AdsManager : Component;
