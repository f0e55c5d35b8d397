namespace Bramblemane.Game;

/// <summary>Names an occurrence that content can announce and wait for.</summary>
public sealed partial class GenericEvent : DataAsset;

/// <summary>Names something that tutorials and windows look for in the world or on the screen.</summary>
public sealed class FindMeAsset : DataAsset;
