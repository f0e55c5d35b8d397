namespace Bramblemane.Game;

/// <summary>Lets the player do something with an object of the world by tapping it.</summary>
public abstract class NPCAgent : Component;
