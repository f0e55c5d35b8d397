/*
 * Checks that one object at a time plays an actor profile, with the last one cast taking over, and
 * that profiles open to many have no such limit. The constructor binds a SceneManager and then the
 * ActorManager under test in the DependencyManager, inside the empty run that the field
 * initialiser has already created. Cast makes the objects whose active state the tests compare.
 */
namespace Bramblemane.Game.Tests;

public sealed class ActorManagerTests : IDisposable
{
    private readonly GameRun _run = GameRun.OfEmptyScene();
    private readonly ActorManager _actors;

    public ActorManagerTests()
    {
        DependencyManager.Instance.Bind(SceneObject.Create("core").Add<SceneManager>());
        _actors = SceneObject.Create("level").Add<ActorManager>();
        DependencyManager.Instance.Bind(_actors);
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Only_the_last_one_plays_a_part_and_the_other_returns_when_it_goes()
    {
        var maud = new ActorProfile();
        var (first, second) = (Cast(maud), Cast(maud));
        Assert.Equal((false, true), (first.ActiveSelf, second.ActiveSelf));
        Assert.Same(second, _actors.GetFromActor(maud, searchInactive: false));

        second.ActiveSelf = false;
        Assert.Same(first, _actors.GetFromActor(maud, searchInactive: false));
        // The step lets the destruction take effect; second, switched off above, is then active
        // again without being asked.
        first.Destroy();
        _run.Step();
        Assert.True(second.ActiveSelf);
    }

    [Fact]
    public void Passers_by_may_be_many()
    {
        var passerBy = new ActorProfile { MultipleCanExist = true };
        var (first, second) = (Cast(passerBy), Cast(passerBy));
        Assert.Equal((true, true), (first.ActiveSelf, second.ActiveSelf));
        Assert.Same(second, _actors.GetFromActor(passerBy, searchInactive: false));

        first.ActiveSelf = second.ActiveSelf = false;
        Assert.Null(_actors.GetFromActor(passerBy, searchInactive: false));
        Assert.NotNull(_actors.GetFromActor(passerBy, searchInactive: true));
        // No profile here was given the number 7, yet both calls return one object, so a created
        // profile is kept.
        Assert.Same(_actors.GetCreateActorProfile(7), _actors.GetCreateActorProfile(7));
    }

    private static SceneObject Cast(ActorProfile actor)
    {
        var cast = SceneObject.Create("somebody");
        cast.Add(new ActorBehaviour { Actor = actor });
        return cast;
    }
}
