namespace Bramblemane.Game;

/// <summary>How urgent one kind of thing is that wants the whole screen.</summary>
public sealed class SequenceOrderAsset : DataAsset
{
    /// <summary>The lowest goes first.</summary>
    public int Priority = 100;
}
