namespace Bramblemane.Game;

/// <summary>A short letter that reaches the player at its time, whether or not the game runs then. Its texts may be keys.</summary>
public sealed record LocalNotification(int ChannelId, int Id, string Title, string Body, DateTime DeliveryTime);
