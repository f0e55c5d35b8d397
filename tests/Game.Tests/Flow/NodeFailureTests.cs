/*
 * Runs a table of misconfigured nodes through one small graph template and checks how each of them
 * fails. For every row the test writes a graph around the node, starts it, and reads the newest
 * error, which must hold the expected text and the names of the nodes that led there. Two events
 * tell how far the failure reached: the bell sits behind the failing node and must stay silent,
 * while the second starter's event must still arrive. All rows share one Workshop, so a row has to
 * leave input enabled and its own event cleared for the next.
 */
namespace Bramblemane.Game.Tests;

public sealed class NodeFailureTests
{
    /// <summary>The node, the input to run or else the value to read, and what it must say.</summary>
    private static readonly (string Node, string Port, string Text)[] Failures =
    [
        ("PlayerItemsNode", ".Give", "No item"),
        ("AssetDBItemNode, Item: Felt hat", "PriceSoft", "Item does not have a shopping component."),
        ("TagNode", "Name", "Tag is unassigned."),
        ("ResetHomesteadAnimalsNode", ".Run", "Storage parameter not defined"),
        ("AnimalNode", "HasAnimal", "Invalid Animal Id with value zero"),
        ("AnimalNode, SceneObject: {from: bench}", "ToAnimalId", "Did not find a valid horse or companion entry."),
        ("AnimalSetActiveNode, AnimalId: 99", ".Set", "Animal with id 99 does not exist."),
        ("AnimalFriendshipNode, AnimalId: 99", ".AddPoints", "Cant get animal with animal id 99"),
        ("SceneObjectAnimalNode", "Has", "Invalid target option"),
        ("SceneObjectHorseNode, Horse: ActiveHorse, Subpath: wings", "SceneObject", "Subpath is not set: wings with type: ActiveHorse"),
        ("HorseSetStateNode, Target: TargetedWildHorse", ".OnRun", "Horse is not set with type: TargetedWildHorse"),
        ("SpeciesTierHarmonyLevelNode, Species: Horses", "IsUnlocked", "SpeciesTier can not be 0 or below"),
        ("MoverNode, Owner: {from: walker}, DisablePlayerInputDuringMovement: true", ".WalkTo", "Destination is null"),
        ("SplineMoverNode, Spline: {from: bench}", ".Move", "SceneObject is missing a SplineMover script"),
        ("CopyTransformNode, Source: {from: bench}", ".CopyTransform", "Did not find SceneObject Target"),
        ("SceneObjectThrowNode, SceneObject: {from: bench}", ".Throw", "SceneObject is missing a rigidbody"),
        ("AnimatorNode, Owner: {from: figure}, Animation: Workshop Sitting", "BoolValue", "is not a boolean type."),
        ("TimelineDirectorNode, HidePlayer: true, CinemaMode: true", ".Play", "Could not get SceneObject"),
        ("AIInvokeSignal, Signal: Workshop Greeting", ".InvokeSignal", "Could not find AI Base component on SceneObject"),
        ("TriggerNode, Trigger: {from: bench}", "IsTriggering", "Guid is not a TriggerInvokeEvent."),
        ("SetHUDStateNode, HudHandle: LevelMapHUD", ".OnRun", "Can't find HUD with handle LevelMapHUD"),
        ("Quest2TaskNode, Quest: Pedlar's Map", ".Finish", "Quest Task is not specified"),
        ("NPCFriendshipLevelNode, Actor: Joss", ".Set", "Not friends with"),
        ("ActorOverheadSignNode, Actor: Joss", ".HideSign", "Actor is not in actorManager."),
        ("HarmonyLevelNode", "Is", "Harmony is not defined."),
        ("PetClimbNode, Pet: {from: bench}", ".OnRun", "Could not get Pet Climber"),
        ("ResetSpawnsNode", ".OnRun", "What to reset is not specified in Reset Spawns Node."),
        ("WindowNode", ".Show", "WindowHandle is not set."),
    ];

    [Fact]
    public void A_node_that_cannot_go_on_ends_its_own_chain_and_says_why_and_where()
    {
        using var workshop = new Workshop();
        foreach (var (node, port, text) in Failures)
        {
            // A leading dot marks an input to run: ".Give" makes the starter run failing.Give and
            // leaves a plain 0 as the format parameter. Without the dot the port is a value:
            // "PriceSoft" makes the starter run the read node, which pulls {from:
            // failing.PriceSoft} through the text and filled nodes.
            var (run, value) = port.StartsWith('.') ? ($"failing{port}", "0") : ("read", $"{{from: failing.{port}}}");
            // Announced before the graph starts, since the error is raised on purpose; exactly one
            // is expected per row.
            workshop.Run.ExpectErrors(1);
            // The starter runs its list in order, so ring is reached only if the failing step lets
            // the chain go on. The second starter has a chain of its own that must not be
            // affected. A row's node text is spliced in after "is:", which is why it can carry
            // further settings after a comma, and bench, walker and figure are there for those
            // settings to refer to.
            workshop.Start(Workshop.Write($$"""
                start: {is: StarterNode, Run: [{{run}}, ring]}
                failing: {is: {{node}}}
                read: {is: LogNode, Text: {from: text} }
                text: {is: LocalizationKeyNode, Text: {from: filled} }
                filled: {is: LocalizationFormatNode, Text: WORKSHOP_ROUND, Parameters: [{{value}}, 0]}
                ring: {is: EventInvokeGenericEvent, GenericEvent: Workshop Bell}
                other: {is: StarterNode, Run: done}
                done: {is: EventInvokeGenericEvent, GenericEvent: Workshop Done}
                bench: {is: SceneObjectOwnerNode}
                walker: {is: SceneObjectOwnerNode, Subpath: walker}
                figure: {is: SceneObjectOwnerNode, Subpath: walker/model}
                """));

            // Errors pile up over the rows in the shared workshop, so the last one belongs to this
            // row.
            var error = workshop.Run.Errors[^1].Text;
            Assert.All([text, "FlowStack:", ": failing", ": start"], part => Assert.Contains(part, error, StringComparison.Ordinal));
            // Remove both checks that the event came and clears it, so the next row can't pass on
            // this one's. The input check matters for rows that take input from the player before
            // they fail. The node text is the message, naming the row that broke.
            Assert.True(Workshop.HasInput && workshop.Heard.Remove("Workshop Done") && !workshop.Heard.Contains("Workshop Bell"), node);
        }
    }
}
