namespace Bramblemane.Protocol;

/// <summary>The short names under which balances and prices travel.</summary>
public static class CurrencyCodes
{
    public const string Soft = "CC";
    public const string Hard = "GC";
    public const string Event = "E2";

    /// <summary>Prices as of real money, in cents. The player's pocket money pays them.</summary>
    public const string RealMoney = "RM";
}
