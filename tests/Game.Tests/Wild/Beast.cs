namespace Bramblemane.Game.Tests;

/// <summary>An animal that only stands there, for those who ask nothing else of it.</summary>
internal sealed class Beast : Component, IBefriendable
{
    public WildAnimal Wild => null!;

    public bool IsWild => true;

    public bool IsBefriended => false;

    public Species Species => null!;

    public bool HasAcceptedBait(AssetDBEntryAsset bait) => false;

    public void DeclineBait()
    {
    }

    public void SetTame()
    {
    }

    public void SetAlerted()
    {
    }

    public override string ToString() => SceneObject.Name;
}
