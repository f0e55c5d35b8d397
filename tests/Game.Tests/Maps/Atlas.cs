/*
 * Short verbs and lookups for tests that handle the level map and the overworld. Each verb extends
 * GameRun and returns it, so calls chain. The opening verbs wait up to 3 seconds for the game's
 * own sign that the map is there, then make 30 more steps.
 */
using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game.Tests;

/// <summary>What a player does with the maps.</summary>
internal static class Atlas
{
    public static LevelMapManager Maps => GameLevel.Instance!.Get<LevelMapManager>()!;

    public static SceneManager Travel => Core.Get<SceneManager>()!;

    public static HUD Hud => Meadow.Screens.GetHUD(Assets.Get<HUDHandle>("MainHUD"))!;

    /// <summary>Those that can be seen.</summary>
    public static T[] Markers<T>()
        where T : LevelMapMarkerBase => [.. SceneLoader.FindAll<T>().Where(marker => marker.Element is not null)];

    /// <summary>
    /// Single throws unless exactly one place has that scene name, so call this after
    /// OpenOverworld, which waits until such items exist.
    /// </summary>
    public static Vector2 PlaceOf(string area) =>
        Meadow.OnScreen(SceneLoader.FindAll<OverWorldMapItem>().Single(item => item.SceneInfo.Name == area).Transform.Position);

    public static GameRun OpenMap(this GameRun run) => run.Tap(LocalizationEnum.HUD_LEVEL_MAP).StepUntil(() => Maps.IsOpen, 3, "the map").Step(30);

    public static GameRun CloseMap(this GameRun run) => run.Tap(LocalizationEnum.HUD_CLOSE).StepUntil(() => Meadow.Screens.IsScreenFree, 3, "the world");

    public static GameRun OpenOverworld(this GameRun run) =>
        run.Tap(LocalizationEnum.HUD_OVERWORLD).StepUntil(() => SceneLoader.FindAll<OverWorldMapItem>().Any(), 3, "the overworld").Step(30);

    public static GameRun TurnWheel(this GameRun run, Vector2 at, int notches)
    {
        // The wheel event carries only its notches, so the pointer must be in place first.
        run.MoveTo(at, 0);
        Devices.Post(new InputEvent.WheelTurned(notches));
        return run.Step(3);
    }
}
