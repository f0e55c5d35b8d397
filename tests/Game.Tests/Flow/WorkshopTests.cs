/*
 * Plays the example flow graphs from an object called "author" and counts the "Workshop Done"
 * events, so that a graph has to reach its end and announce it once. Eight graphs run in a bare
 * game with a screen made here, while "Workshop Meadow" gets a started area with a player in it.
 * Each test takes its counting handler off again before its run is disposed, since a run complains
 * about handlers left behind.
 */
namespace Bramblemane.Game.Tests;

public sealed class WorkshopTests
{
    [Theory]
    [InlineData("Workshop Loops")]
    [InlineData("Workshop Logic")]
    [InlineData("Workshop Memory")]
    [InlineData("Workshop Calls")]
    [InlineData("Workshop Turn")]
    [InlineData("Workshop Things")]
    [InlineData("Workshop Keys")]
    [InlineData("Workshop Ears")]
    public void An_example_for_authors_comes_to_its_end(string graph)
    {
        using var run = GameRun.OfGame().Step(2);
        SceneObject.Create("screen").Add<Screen>();
        var ends = 0;
        void Count(GenericEvent.GenericInstanceEvent ev) => ends += ev.Event.Name == "Workshop Done" ? 1 : 0;
        EventManager<GenericEvent.GenericInstanceEvent>.Subscribe(Count);

        SceneObject.Create("author").Add<FlowGraphAddComponentBehaviour>().Init(Assets.Get<FlowGraph>(graph));
        run.Press(Key.A);
        // The thirty steps after the first announcement give a graph time to announce its end
        // twice, which the count of one would then catch.
        run.StepUntil(() => ends > 0, mostSeconds: 2, graph).Step(30);
        Assert.Equal(1, ends);

        EventManager<GenericEvent.GenericInstanceEvent>.Unsubscribe(Count);
    }

    [Fact]
    public void An_example_asks_about_the_player_and_the_hour()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" })
            .StepUntil(() => GameLevel.Instance?.Player is not null, mostSeconds: 60);
        var ends = 0;
        void Count(GenericEvent.GenericInstanceEvent ev) => ends += ev.Event.Name == "Workshop Done" ? 1 : 0;
        EventManager<GenericEvent.GenericInstanceEvent>.Subscribe(Count);
        SceneObject.Create("author").Add<FlowGraphAddComponentBehaviour>().Init(Assets.Get<FlowGraph>("Workshop Meadow"));
        // No step lies between Init and this line, so the count reaches one only if the graph runs
        // to its end inside Init.
        EventManager<GenericEvent.GenericInstanceEvent>.Unsubscribe(Count);

        Assert.Equal(1, ends);
        Assert.False(GameLevel.Instance!.SceneObject.Get<GameTimeManager>()!.OverrideRelativeTime);
        Assert.Equal(1, Clock.Scale);
    }

    private sealed class Screen : ComponentDependencyInstaller
    {
        protected override void OnWake()
        {
            Create();
            RegisterDependency(SceneObject.Add<UIManager>());
            RegisterDependency(SceneObject.Add<SequenceManager>());
            Build();
        }
    }
}
