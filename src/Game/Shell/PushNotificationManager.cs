namespace Bramblemane.Game;

/// <summary>Tells the player what happens while the game is closed.</summary>
public sealed class PushNotificationManager : Component;
