namespace Bramblemane.Engine;

/// <summary>
/// One layer of an animator. All layers play at the same time, and later ones override earlier ones. A layer is a state
/// machine, or it picks its state by an int parameter.
/// </summary>
public sealed class AnimatorLayer : AnimatorState
{
    /// <summary>Bones that this layer moves, with all below them; empty for the whole body.</summary>
    public List<string> Bones = [];

    /// <summary>
    /// An int parameter that selects the state to play; 0 selects none, and the layers below show. A number without a
    /// state is reset to 0, because code waits for the 0 that says a state has ended.
    /// </summary>
    public string Choose = "";

    /// <summary>The chosen state plays once and then puts the number back to 0.</summary>
    public bool Once;

    /// <summary>A bool parameter that is true while one of the chosen states plays.</summary>
    public string Holds = "";
}
