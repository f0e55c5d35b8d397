namespace Bramblemane.Engine;

/// <summary>
/// One of the things that a body does at the same time as others; later layers cover earlier ones. A layer is a machine of
/// states, or it chooses its states by a number.
/// </summary>
public sealed class AnimatorLayer : AnimatorState
{
    /// <summary>Bones that this layer moves, with all below them; empty for the whole body.</summary>
    public List<string> Bones = [];

    /// <summary>
    /// An int parameter that names the state to play; 0 is none of them, and the layers below show. A number without a state
    /// is put back to 0, because whoever wrote it waits for that.
    /// </summary>
    public string Choose = "";

    /// <summary>The chosen state plays once and then puts the number back to 0.</summary>
    public bool Once;

    /// <summary>A bool parameter that is true while one of the chosen states plays.</summary>
    public string Holds = "";
}
