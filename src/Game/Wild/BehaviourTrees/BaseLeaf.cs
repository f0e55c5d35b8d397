namespace Bramblemane.Game;

public enum ReturnState
{
    Success,
    Failure,
    Running,
}

/// <summary>
/// A node of a behaviour tree. Nodes take functions and ask them when they need an answer, so that a tree built once always
/// sees its owner as it is now.
/// </summary>
public abstract class BaseLeaf
{
    /// <summary>Only a label.</summary>
    public string Name { get; init; } = "";

    public virtual void OnEnter()
    {
    }

    public virtual void OnExit()
    {
    }

    public abstract ReturnState Process();
}
