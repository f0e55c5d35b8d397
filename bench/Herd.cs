using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>Animals of all breeds in turn, for a level that is being played.</summary>
internal static class Herd
{
    private static readonly string[] Breeds = ["Lull Cob", "Mutterwood Pinto", "Tidings Pony", "Withers Grey", "Nightjar", "Hum Alpaca"];

    public static Horse Add(int index, Vector3 place)
    {
        var herd = Core.Get<HorseManager>()!;
        var factory = GameLevel.Instance!.SceneObject.Get<HorseFactoryManager>()!;
        var model = herd.GenerateHorseModel(Assets.Get<HorseBreed>(Breeds[index % Breeds.Length]));
        return factory.CreateTameHorse(herd.GenerateHorseDataInstance(model), place, Turn.Yaw(index * 77));
    }
}
