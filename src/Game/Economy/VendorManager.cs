namespace Bramblemane.Game;

/// <summary>Knows what the vendors sell and what of it is new.</summary>
public sealed class VendorManager : Component;
