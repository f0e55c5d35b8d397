namespace Bramblemane.Game;

/// <summary>Tells assets apart.</summary>
public sealed class AssetSwitchNode : SwitchNode<DataAsset>;
