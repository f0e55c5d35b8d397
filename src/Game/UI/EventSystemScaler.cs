namespace Bramblemane.Game;

/// <summary>Sets how far a finger may slip before a tap becomes a drag, by how fine the screen is.</summary>
public sealed class EventSystemScaler : Component
{
    public int MinDragThreshold = 5;

    public float DpiScaler = 160;

    protected override void OnStart() =>
        EventSystem.Current?.DragThreshold = Math.Max(MinDragThreshold, (int)(Display.Density * MinDragThreshold / DpiScaler));
}
