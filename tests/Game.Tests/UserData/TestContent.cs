/*
 * Holds small pieces of content, as YAML text, that player tests load in place of relying on the
 * game's own. Common declares the variables, a counting quest, a scene and a grid, and is put in
 * front of two variants of the quests Errand and Chore. The variants are tied together by guid:
 * Rewritten keeps the guids of both quests, drops Errand's task ending in 22, keeps 21 and 23 and
 * adds 28 and 29. A guid changed in one variant must be changed in the other, or it stands for a
 * different quest or task.
 */
namespace Bramblemane.Game.Tests;

/// <summary>What tests of the player's data need and the game's own content may change at any time.</summary>
internal static class TestContent
{
    /// <summary>Variables that are the player's on every device, by their lifetime.</summary>
    public static readonly string[] Lifetimes = ["Permanent", "Daily", "Weekly"];

    /// <summary>
    /// Spreads Lifetimes, so it has to stay below it: static fields are initialised in the order
    /// they are written, and the spread would meet null. Each name is also the name of a variable
    /// declared in Common.
    /// </summary>
    public static readonly string[] AllLifetimes = [.. Lifetimes, "Local", "LocalDaily", "Scene", "Session"];

    /// <summary>
    /// Errand has one plain task, one that starts hidden and one that starts disabled, in that
    /// order; tests pick tasks by index, so the order counts.
    /// </summary>
    public const string Text = Common + """
        Errand:
          is: Quest2Asset
          guid: 00000000-0000-0000-0000-000000000020
          type: SideQuest
          title: ITEM_MINT
          tasks:
            - {is: Quest2TaskAsset, guid: 00000000-0000-0000-0000-000000000021, description: ITEM_MINT}
            - {is: Quest2TaskAsset, guid: 00000000-0000-0000-0000-000000000022, description: ITEM_MINT, startHidden: yes}
            - {is: Quest2TaskAsset, guid: 00000000-0000-0000-0000-000000000023, description: ITEM_MINT, startDisabled: yes}

        Chore:
          is: Quest2Asset
          guid: 00000000-0000-0000-0000-000000000024
          type: DailyQuest
          title: ITEM_MINT
          tasks: [{is: Quest2TaskAsset, guid: 00000000-0000-0000-0000-000000000025, description: ITEM_MINT}]
        """;

    /// <summary>The same quests as a later version of the game has them.</summary>
    public const string Rewritten = Common + """
        new and passed by: {is: Quest2TaskAsset, description: ITEM_MINT, guid: 00000000-0000-0000-0000-000000000028, version: 2}
        known: {is: Quest2TaskAsset, description: ITEM_MINT, guid: 00000000-0000-0000-0000-000000000021}
        known and new: {is: Quest2TaskAsset, description: ITEM_MINT, guid: 00000000-0000-0000-0000-000000000023, version: 2}
        new and hidden: {is: Quest2TaskAsset, description: ITEM_MINT, guid: 00000000-0000-0000-0000-000000000029, version: 2, startHidden: yes}
        more: {is: Quest2TaskAsset, description: ITEM_MINT, guid: 00000000-0000-0000-0000-000000000025, version: 1}

        Errand:
          is: Quest2Asset
          guid: 00000000-0000-0000-0000-000000000020
          type: SideQuest
          title: ITEM_MINT
          tasks: [new and passed by, known, known and new, new and hidden]

        Chore: {is: Quest2Asset, guid: 00000000-0000-0000-0000-000000000024, type: DailyQuest, title: ITEM_MINT, tasks: [more]}
        """;

    /// <summary>
    /// Ends in blank lines on purpose. A raw string drops the line break before its closing quotes,
    /// so without them the last entry here and the first one of the text that follows would run
    /// together on one line. Count refers to Permanent and Three by name, and its target is Three's
    /// default value, 3.
    /// </summary>
    private const string Common = """
        Permanent: {is: StorageParameterInt, storage: Permanent, guid: 00000000-0000-0000-0000-000000000011}
        Daily: {is: StorageParameterInt, storage: Daily, guid: 00000000-0000-0000-0000-000000000012}
        Weekly: {is: StorageParameterInt, storage: Weekly, guid: 00000000-0000-0000-0000-000000000013}
        Local: {is: StorageParameterInt, storage: Local, guid: 00000000-0000-0000-0000-000000000014}
        LocalDaily: {is: StorageParameterInt, storage: LocalDaily, guid: 00000000-0000-0000-0000-000000000015}
        Scene: {is: StorageParameterInt, storage: Scene, guid: 00000000-0000-0000-0000-000000000016}
        Session: {is: StorageParameterInt, storage: Session, guid: 00000000-0000-0000-0000-000000000017}
        Three: {is: StorageParameterInt, storage: Session, defaultValue: 3, guid: 00000000-0000-0000-0000-000000000018}

        Count:
          is: Quest2Asset
          guid: 00000000-0000-0000-0000-000000000026
          type: SideQuest
          title: ITEM_MINT
          tasks: [{is: Quest2CounterTaskAsset, guid: 00000000-0000-0000-0000-000000000027, description: ITEM_MINT, value: Permanent, targetValue: Three}]

        Hollow: {is: SceneAsset, guid: 00000000-0000-0000-0000-000000000030, analyticsName: hollow, scenes: [{sceneName: Reset Memory}]}
        Plot: {is: GridData, guid: 00000000-0000-0000-0000-000000000040}


        """;
}
