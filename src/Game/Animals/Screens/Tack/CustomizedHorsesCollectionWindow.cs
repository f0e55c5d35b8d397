namespace Bramblemane.Game;

/// <summary>Lists the wearers of an accessory as rows that show everything they wear.</summary>
public sealed class CustomizedHorsesCollectionWindow : CustomizedAnimalCollectionWindow
{
    protected override void SetupWearer(SceneObject row, HorseEntry horse, AssetDBEntryAsset asset, Action takeOff)
    {
        row.Require<CustomizedHorseListItem>().Setup(horse, asset);
        row.Require<Button>().Clicked.Add(_ => takeOff());
    }
}
