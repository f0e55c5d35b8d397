/*
 * Places a bench from the player's items in the yard, then compares the save with the pieces that
 * stand in the scene.
 */
using Bramblemane.Game;
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Endurance;

/// <summary>Sets a bench down on a free spot of the yard.</summary>
internal sealed class Decorating() : Deed("benches", Yard)
{
    public const string Yard = "Lastgate";

    public override int Count => User.Homestead.GetNumbersOfItemPlaced(Bench);

    /// <summary>
    /// NumberOfItem has to include the benches already placed for this to tell whether one is left.
    /// </summary>
    public override bool CanDo => Count < User.Items.NumberOfItem(Bench);

    private static AssetDBEntryAsset Bench => Item("Wooden bench");

    /// <summary>
    /// TakeWhile is lazy: it looks for the place button again only after the steps of the last try
    /// have run, and there is no limit to the tries.
    /// </summary>
    public override IEnumerable<string> Do() => Tap(Text(HUD_DECORATE), Bench.Category!.FullPath, Bench.Id)
        .Concat(Enumerable.Repeat(0, int.MaxValue).TakeWhile(_ => Widget.FindPlace("place") is null).SelectMany(_ => TryAnotherSpot()))
        .Concat(Tap("place", Text(DECORATE_DONE)));

    public override string? FindMistake()
    {
        var standing = SceneLoader.FindAll<GridObject>().Count(piece => piece.AssetData == Bench);
        // In another area the yard's benches are not in the scene, so nothing is compared there.
        return GameLevel.Instance!.SceneInformation?.Name == Yard && standing != Count ? $"{Count} benches were placed, and {standing} stand." : null;
    }

    private static IEnumerable<string> TryAnotherSpot()
    {
        var spot = new Vector2(Random.Shared.Next(300, 1000), Random.Shared.Next(300, 600));
        var isInHand = SceneLoader.FindAll<Decorator>().Single().SelectedObject is not null;
        return (isInHand ? Verbs.Drag(new Vector2(560, 260), spot) : Verbs.Drag(spot, spot, steps: 2)).Concat(Look());
    }
}
