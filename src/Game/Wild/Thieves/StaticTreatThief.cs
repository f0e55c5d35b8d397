namespace Bramblemane.Game;

/// <summary>A thief that waits where it was put, and never can resist what is meant as bait for it.</summary>
public class StaticTreatThief : TreatThiefBase
{
    protected override AssetDBManager.SpecialCase BaitInteraction(AssetDBEntryAsset treat) =>
        treat.GetComponent<AssetDBTreatThiefComponent>() is { IsBait: true } ? AssetDBManager.SpecialCase.NotSpecial : base.BaitInteraction(treat);
}
