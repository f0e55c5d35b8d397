namespace Bramblemane.Game;

/// <summary>Names an occurrence that content can announce and wait for.</summary>
public sealed partial class GenericEvent : DataAsset;
