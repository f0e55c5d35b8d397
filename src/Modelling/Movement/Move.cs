namespace Bramblemane.Modelling;

/// <summary>One movement as an animator writes it: how long it takes and how things sway, foot by foot and bone by bone.</summary>
public sealed class Move
{
    /// <summary>Another movement that this one shows from the other side.</summary>
    public string Mirrors = "";

    public float Seconds = 1;

    public bool Loop;

    /// <summary>Measured by the saddle, which is the same for everybody: short legs only point at the stirrups.</summary>
    public bool Astride;

    public Gait? Gait;

    /// <summary>The body as a whole.</summary>
    public Sway Body = new();

    /// <summary>Bones by name, each relative to its parent.</summary>
    public Dictionary<string, Sway> Bones = [];

    /// <summary>Feet and hands that are put somewhere, relative to where they are at rest.</summary>
    public Dictionary<string, Reach> Feet = [];

    /// <summary>Calls to the model's components by the second: <c>{0.4: PlayAudio neigh}</c>.</summary>
    public SortedDictionary<float, string> Calls = [];
}
