namespace Bramblemane.Game.DebugMenu;

/// <summary>A line kept for the log page; unlike the engine's line it keeps no object alive.</summary>
public sealed record LogMessage(string Message, string CallStack, LogLevel LogType);
