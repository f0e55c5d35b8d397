namespace Bramblemane.Game;

/// <summary>A short letter that reaches the player at its time, whether or not the game runs then.</summary>
public sealed record LocalNotification(int ChannelId, int Id, string Title, string Body, DateTime DeliveryTime);
