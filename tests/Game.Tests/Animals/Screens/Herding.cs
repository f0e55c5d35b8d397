/*
 * Adds horses to the herd and taps, reads and answers its screens on behalf of the tests. The
 * methods that take a run give it back, so they can be chained, and they step the game after a tap
 * to let the screen change before the next call.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What a player does in the screens of the herd.</summary>
internal static class Herding
{
    public static HorseEntry AddHorse(string name, string breed = "Lull Cob", int friendship = 0)
    {
        var horse = Owner.Horses.Add(Herd.GenerateHorseModel(Assets.Get<HorseBreed>(breed)), name, isNew: false, AnimalSourceType.Befriended);
        Owner.Horses.ForceSetFriendShipLevel(horse, friendship, null);
        return horse;
    }

    /// <summary>
    /// Cards whose first child is inactive are left out. The rest are sorted by their place among
    /// their siblings, so the names come in the order of the list.
    /// </summary>
    public static string[] Cards() => [.. SceneLoader.FindAll<CollectionCardBase>().Where(card => card.Transform.Children[0].SceneObject.IsActive)
        .OrderBy(card => card.Transform.SiblingIndex).Select(card => card.SceneObject.Name)];

    public static bool CanTap(LocalizationEnum key) => Widget.FindPlace(new LocalizationKey(key).Text) is not null;

    public static GameRun Open(this GameRun run, string widget) => run.Tap(widget).Step(30);

    public static GameRun Open(this GameRun run, LocalizationEnum key) => run.Tap(key).Step(30);

    /// <summary>
    /// Single fails when two cards share a name, so a horse tapped this way needs a name of its
    /// own.
    /// </summary>
    public static GameRun TapOnCard(this GameRun run, string horse, string part) => run
        .Tap(((RectTransform)SceneLoader.FindAll<CollectionCardBase>().Single(card => card.SceneObject.Name == horse).Transform.Find(part)!).WorldRect.Center)
        .Step(30);

    /// <summary>Two clicks that arrive before the window is gone.</summary>
    public static GameRun DoubleClick(this GameRun run, string name)
    {
        // The button is found by its object's name, not by its text, and no step is run between
        // the clicks.
        var button = SceneLoader.FindAll<Button>().Single(button => button.SceneObject.Name == name);
        button.Click();
        button.Click();
        return run.Step(40);
    }

    public static GameRun TakeTheName(this GameRun run) => run.Open(LocalizationEnum.NAMING_CHOOSE).Open("yes");
}
