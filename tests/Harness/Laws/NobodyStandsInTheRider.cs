/*
 * Looks four times a second for a horse or character too close to the rider's position, and counts
 * the looks in a row that find one. The law breaks at the twelfth, after about three seconds.
 */
using Bramblemane.Game;

namespace Bramblemane.Harness;

/// <summary>People and the own horse may pass through the rider, who could not get by otherwise, but none of them stays there.</summary>
internal sealed class NobodyStandsInTheRider : Law
{
    private const int StepsBetweenLooks = Clock.StepsPerSecond / 4;
    private const int MostLooks = 12;
    private const float Inside = 0.28f;
    private const float HalfOfHorse = 0.7f;

    private readonly Injected<GameLevel> _gameLevel = new();
    private SceneObject? _intruder;
    private int _looks;

    public override string Fault => $"Somebody stands inside the rider: {_intruder?.Name}";

    public override bool Holds()
    {
        if (Clock.Step % StepsBetweenLooks == 0)
        {
            _intruder = _gameLevel.Get is { Player: { Display.IsShown: true } rider } level ? FindInside(rider, level.ActiveHorse) : null;
            // One look that finds nobody starts the count again, but a change of intruder does
            // not.
            _looks = _intruder is null ? 0 : _looks + 1;
        }

        return _looks < MostLooks;
    }

    private static SceneObject? FindInside(Player rider, Horse? horse)
    {
        var place = rider.Transform.Position;
        return horse.IsAlive() && horse.SceneObject.IsActive && !rider.Horse.IsMounted && DistanceToTrunk(horse, place) < Inside
            ? horse.SceneObject
            : SceneLoader.FindAll<CharacterAnims>().FirstOrDefault(person => Vector3.Distance(person.Transform.Position, place) < Inside)?.SceneObject;
    }

    private static float DistanceToTrunk(Horse horse, Vector3 place)
    {
        // Turns the place into the horse's own frame, where its trunk lies along Z.
        var fromHorse = Vector3.Transform(place - horse.Transform.Position, Quaternion.Inverse(horse.Transform.Rotation));
        // Measures to the nearest point of the trunk: 0.9 along and 0.1 aside leaves 0.2 and 0.1,
        // about 0.22, which is inside.
        return (fromHorse with { Z = fromHorse.Z - Math.Clamp(fromHorse.Z, -HalfOfHorse, HalfOfHorse) }).Length();
    }
}
