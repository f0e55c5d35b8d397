/*
 * Builds a graph in which each event node rings one shared bell, and keeps the names of those that
 * have not rung yet, so a test can act and then expect Unheard to be empty.
 */
namespace Bramblemane.Game.Tests;

/// <summary>A graph of event nodes, each written as its kind, its output and its settings.</summary>
internal sealed class Ears : IDisposable
{
    private readonly Listener<GenericEvent.GenericInstanceEvent> _bell;

    public Ears(string nodes, params string[] others)
    {
        var written = nodes.ReplaceLineEndings("; ").Split("; ").Select(node => node.Split(' ', 2)).ToArray();
        Unheard = [.. written.Select(node => node[0])];
        // Noise OnEvent, NoiseType: WalkStep becomes Noise: {is: EventNoiseNode, OnEvent: ring,
        // NoiseType: WalkStep}. The first field is the output and gets the bell.
        var entries = written.Select(node => $"{node[0]}: {{is: Event{node[0]}Node, {string.Join(", ", node[1].Split(", ").Select(LeadToBell))}}}");
        var graph = Workshop.Write(string.Join('\n', entries.Concat(others).Append("ring: {is: EventInvokeGenericEvent, GenericEvent: Workshop Bell}")));
        SceneObject.Create("ears").Add<FlowGraphAddComponentBehaviour>().Init(graph);
        _bell = new(_ => Unheard.Remove(FlowThread.Callstack.FirstOrDefault(node => node is FlowBaseEventNode)?.NodeName ?? ""));

        static string LeadToBell(string field, int index) => index == 0 ? $"{field}: ring" : field;
    }

    public HashSet<string> Unheard { get; }

    public void Dispose() => _bell.Dispose();
}
