/*
 * Supplies the critter's part of the befriending scene: Setup hands over the animal, SpawnAnimal
 * puts a display figure of its breed on the stage, and MakeDocile marks the real critter as
 * befriended if it is still alive.
 */
namespace Bramblemane.Game;

/// <summary>The cut-scene with a critter.</summary>
public sealed class BefriendSceneOther : BefriendScene
{
    private Critter _critter = null!;

    protected override IBefriendable? Friend => _critter.OrNone();

    protected override string AnalyticsEvent => AnalyticsConstants.Events.CompanionAction.Befriended;

    public void Setup(Critter critter, Action onDestroy)
    {
        _critter = critter;
        SetupInternal(onDestroy);
    }

    protected override void SpawnAnimal(Transform parent)
    {
        // Both "SpeciesFox" and "Species Fox" become "Fox", so the figure is bound as "Fox
        // Animation Controller".
        var species = _critter.Species.Name.Replace("Species", "", StringComparison.Ordinal).Trim();
        var figure = _critter.Breed.DisplayTemplate!.Instantiate(parent);
        figure.Transform.LocalScale = _critter.Breed.WildTemplate!.Pattern.Transform.LocalScale;
        Bind($"{species} Animation Controller", figure);
    }

    protected override void MakeDocile()
    {
        if (_critter.IsAlive())
        {
            _critter.IsBefriended = true;
            _critter.SetDocile();
        }
    }
}
