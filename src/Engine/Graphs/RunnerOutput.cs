namespace Bramblemane.Engine;

/// <summary>A way on from a node: the inputs to run next, in the order they were written.</summary>
public readonly struct RunnerOutput
{
    private readonly RunnerLink[]? _links;

    internal RunnerOutput(RunnerLink[] links) => _links = links;

    public bool IsConnected => _links is { Length: > 0 };

    public ReadOnlySpan<RunnerLink> Links => _links;
}

/// <summary>An input at the end of a <see cref="RunnerOutput"/>.</summary>
public readonly record struct RunnerLink(Node Node, Action Execute);
