namespace Bramblemane.Server;

/// <summary>What a new player starts with; the pocket money is in cents.</summary>
internal sealed record NewAccount(Dictionary<string, uint> Balances, int WeeklyPocketMoney, int MostPocketMoney, WelcomeGift? Gift);

/// <summary>Stands on the doorstep of a new player.</summary>
internal sealed record WelcomeGift(string Message, int Soft, int Hard, string[] ItemIds);
