namespace Bramblemane.Game;

/// <summary>What finishing an ended season costs in gems, and the sum of what it brings.</summary>
public sealed record ExpiredPassOffer(
    AdventurePass ExpiredPass, int Price, int HardCurrencyToGet, int SoftCurrencyToGet, AdventurePass.BundledItem[] ItemsToGet);
