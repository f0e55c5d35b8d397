namespace Bramblemane.Game;

/// <summary>
/// Finds the people of this area by who they are. Unless a profile allows several, only the object that came last plays
/// it: the others are hidden, and one returns when it goes.
/// </summary>
public sealed class ActorManager : Component
{
    /// <summary>The one enabled last stands first; hidden ones keep their places, disabled ones go to the end.</summary>
    private readonly List<ActorBehaviour> _actors = [];
    private readonly Dictionary<int, HorseIdActorProfile> _horseProfiles = [];

    [Inject]
    private SceneManager _sceneManager = null!;

    /// <summary>Set while this manager switches objects itself, whose messages it then ignores.</summary>
    private bool _skip;

    /// <summary>While an area is unloaded, no hidden actor has to take the place of one that goes.</summary>
    private bool IsValid => SceneObject is { IsDestroyed: false, IsDoomed: false } && !_sceneManager.IsUnloading;

    public void OnActorEnable(ActorBehaviour enabled)
    {
        if (_skip)
        {
            return;
        }

        _actors.Remove(enabled);
        if (!IsValid)
        {
            return;
        }

        if (enabled.Actor is { MultipleCanExist: false })
        {
            Switch(_actors.Where(actor => actor.Actor == enabled.Actor), isActive: false);
        }

        _actors.Insert(0, enabled);
    }

    public void OnActorDisable(ActorBehaviour disabled)
    {
        if (_skip)
        {
            return;
        }

        _actors.Remove(disabled);
        if (!IsValid)
        {
            return;
        }

        if (disabled.Actor is { MultipleCanExist: false })
        {
            Switch(_actors.Where(actor => actor.IsAlive() && actor.Actor == disabled.Actor).Take(1), isActive: true);
        }

        _actors.Add(disabled);
    }

    public void OnActorDestroyed(ActorBehaviour destroyed) => _actors.Remove(destroyed);

    /// <summary>The object that plays <paramref name="actor"/> now, or one that could when <paramref name="searchInactive"/> is set.</summary>
    public SceneObject? GetFromActor(ActorProfile actor, bool searchInactive) => GetFromActor(actor, sceneLink: null, searchInactive);

    /// <summary>The same among the objects of one scene.</summary>
    public SceneObject? GetFromActor(ActorProfile actor, SceneLinkAsset? sceneLink, bool searchInactive)
    {
        bool Plays(ActorBehaviour candidate) =>
            candidate.Actor == actor && (sceneLink is null || candidate.SceneObject.Scene.Name == sceneLink.SceneName);

        var playing = _actors.Find(candidate => candidate.SceneObject.ActiveSelf && Plays(candidate));
        return (playing ?? (searchInactive ? SceneLoader.FindAll<ActorBehaviour>(inactiveToo: true).FirstOrDefault(Plays) : null))?.SceneObject;
    }

    /// <summary>Each horse has one profile for as long as the area lives.</summary>
    public HorseIdActorProfile GetCreateActorProfile(int horseId)
    {
        if (!_horseProfiles.TryGetValue(horseId, out var profile))
        {
            _horseProfiles.Add(horseId, profile = HorseIdActorProfile.NewEntry(horseId));
        }

        return profile;
    }

    private void Switch(IEnumerable<ActorBehaviour> actors, bool isActive)
    {
        _skip = true;
        foreach (var actor in actors.ToArray())
        {
            actor.SceneObject.ActiveSelf = isActive;
        }

        _skip = false;
    }
}
