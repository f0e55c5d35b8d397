namespace Bramblemane.Game;

/// <summary>Tells numbers apart.</summary>
public sealed class IntSwitchNode : SwitchNode<int>;
