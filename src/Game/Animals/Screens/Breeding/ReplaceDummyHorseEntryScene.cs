/*
 * While enabled, waits for animals to spawn and gives each horse among them to the timeline: its
 * Animator is bound to the named track, and the particles move to its head joint. A later horse
 * takes over both from an earlier one.
 */
namespace Bramblemane.Game;

/// <summary>Binds each wild horse that appears to the timeline's track of the dummy horse.</summary>
public sealed class ReplaceDummyHorseEntryScene : Component
{
    private const string HorseTrack = "Horse Animation Controller";

    [Authored]
    [Required]
    private TimelineDirector _timelineDirector = null!;

    [Authored]
    [Required]
    private SceneObject _possesionParticles = null!;

    [Authored]
    private string _headJointName = "Head";

    public void ReplaceDummyHorse(Horse horse)
    {
        _timelineDirector.Bind(HorseTrack, horse.SceneObject.RequireInChildren<Animator>());
        // A horse with no part of this name still gets the track, and the particles then stay
        // under their present parent.
        if (horse.SceneObject.Descend().Skip(1).FirstOrDefault(part => part.Name == _headJointName) is { } head)
        {
            _possesionParticles.Transform.SetParent(head.Transform, keepWorld: false);
        }
    }

    protected override void OnEnable() => this.ListenWhileEnabled<Animal.SpawnedEvent>(spawned =>
    {
        if (spawned.Animal is Horse horse)
        {
            ReplaceDummyHorse(horse);
        }
    });
}
