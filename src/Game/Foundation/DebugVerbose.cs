namespace Bramblemane.Game;

/// <summary>
/// Switches that make parts of the game log more. One is set while a preference of its name exists, whatever its value.
/// </summary>
public static class DebugVerbose
{
    public const string Flows = "log_verbose_flows";
    public const string LocalizationCustom = "log_verbose_localization_custom";
    public const string QuestStackNode = "log_verbose_quest_stack_node";

    public static bool IsSet(string key) => Preferences.Has(key);
}
