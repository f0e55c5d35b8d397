using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Bramblemane.Game;

/// <summary>Writes lines made of any values to the engine's log; the forms with O name the object the line is about.</summary>
public static class Log
{
    public static void D(params ReadOnlySpan<object?> values) => EngineLog.Information(Join(values));

    public static void W(params ReadOnlySpan<object?> values) => EngineLog.Warning(Join(values));

    public static void E(params ReadOnlySpan<object?> values) => EngineLog.Error(Join(values));

    public static void OD(object? context, params ReadOnlySpan<object?> values) => EngineLog.Information(Join(values), context);

    public static void OW(object? context, params ReadOnlySpan<object?> values) => EngineLog.Warning(Join(values), context);

    public static void OE(object? context, params ReadOnlySpan<object?> values) => EngineLog.Error(Join(values), context);

    /// <summary>Writes the calling function with the arguments given here.</summary>
    public static void F(params ReadOnlySpan<object?> values)
    {
        var method = new StackFrame(1).GetMethod();
        var arguments = string.Join(", ", values.ToArray().Select(TextOf));
        EngineLog.Information($"{method?.DeclaringType?.Name ?? "InvalidType"}.{method?.Name ?? "InvalidName"}({arguments})");
    }

    /// <summary>Writes keys and values, given in turns, as a table.</summary>
    public static void T(params ReadOnlySpan<object?> values)
    {
        if (values.Length % 2 != 0)
        {
            throw new ArgumentException("Parameters must be key then value. Dividable by two.");
        }

        var rows = values.ToArray().Select(value => value?.ToString() ?? "").Chunk(2).ToArray();
        var keyWidth = rows.Select(row => row[0].Length).DefaultIfEmpty().Max();
        var valueWidth = rows.Select(row => row[1].Length).DefaultIfEmpty().Max();
        var rule = new string('-', keyWidth + valueWidth + 7) + "\n";
        var lines = rows.Select(row => $"| {row[0].PadRight(keyWidth)} | {row[1].PadRight(valueWidth)} |\n");
        EngineLog.Information(rule + string.Concat(lines) + rule);
    }

    private static string Join(ReadOnlySpan<object?> values)
    {
        // Lines also come from the thread that writes saves, so no buffer is shared.
        var line = new StringBuilder();
        foreach (var value in values)
        {
            line.Append(TextOf(value)).Append(' ');
        }

        return line.ToString();
    }

    private static string TextOf(object? value) =>
        value is null ? "(null)" : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
