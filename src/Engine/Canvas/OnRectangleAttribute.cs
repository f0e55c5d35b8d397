namespace Bramblemane.Engine;

/// <summary>Objects that content gives such a component are rectangles of the canvas, whatever else it says of them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnRectangleAttribute : Attribute;
