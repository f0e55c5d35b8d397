namespace Bramblemane.Game;

/// <summary>Names what an agent tells the graphs and creatures around it.</summary>
public sealed class GenericSignal : DataAsset;
