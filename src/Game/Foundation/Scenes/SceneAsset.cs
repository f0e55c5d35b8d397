namespace Bramblemane.Game;

/// <summary>A place the player can be in, made of one or more engine scenes.</summary>
public sealed class SceneAsset : IdentifiedAsset
{
    public bool FlashButtonOnUnlock = true;
}
