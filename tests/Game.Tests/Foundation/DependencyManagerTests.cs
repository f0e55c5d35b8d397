/*
 * Pins how DependencyManager binds objects by type and how they reach Inject fields, Injected
 * handles and LazyInject look-ups. The private classes at the end are the smallest cases of each:
 * consumers with optional and required fields, and a scope that registers objects when it wakes.
 * Some tests leave bindings behind while others begin by expecting none, so each relies on its own
 * run for an empty registry.
 */
namespace Bramblemane.Game.Tests;

public class DependencyManagerTests
{
    /// <summary>
    /// Static because the nested class A writes to it without knowing the test instance, so the
    /// test that reads it clears it first.
    /// </summary>
    private static readonly List<string> SetUps = [];

    private static DependencyManager Registry => DependencyManager.Instance;

    [Fact]
    public void A_component_is_filled_before_it_wakes_by_declared_type_and_through_all_base_classes()
    {
        using var run = GameRun.OfEmptyScene();
        var (first, second) = (new First(), new Second());
        // Each object is bound under its declared type, so second does not collide with first
        // although it is a First too. Both must be bound before the consumer is added, because
        // adding wakes it.
        Registry.Bind(first).Bind(second);
        var consumer = SceneObject.Create("consumer").Add<Consumer>();

        // ByInterface stays null although first implements IFirst, as nothing was bound under the
        // interface itself. Inherited shows that a private field of a base class is filled as
        // well.
        Assert.Equal((first, second, null), (consumer.First, consumer.Inherited, consumer.ByInterface));

        Registry.Unbind<First>();
        // Injecting again with nothing bound leaves the old value in the field and does not clear
        // it.
        consumer.Inject();
        Assert.Same(first, consumer.First);
    }

    [Fact]
    public void A_component_that_wakes_without_what_it_needs_is_an_error()
    {
        using var run = GameRun.OfEmptyScene().ExpectErrors(1);
        var sleeper = SceneObject.Create("sleeper");
        // An inactive object does not wake its components, so the missing First is reported only
        // on activation.
        sleeper.ActiveSelf = false;
        var needy = sleeper.Add<Needy>();
        Assert.Empty(run.Errors);

        sleeper.ActiveSelf = true;
        Assert.Contains("Needy needs a First", Assert.Single(run.Errors).ToString());

        Registry.Bind(new First());
        Assert.NotNull(SceneObject.Create("next").Add<Needy>().First);
        // A binding that comes after waking does not reach back: the component added later is
        // filled, this one is not.
        Assert.Null(needy.First);
    }

    [Fact]
    public void A_handle_follows_what_is_bound_and_a_second_binding_is_refused()
    {
        using var run = GameRun.OfEmptyScene();
        var (old, next) = (new First(), new First());
        // Made before anything is bound and never renewed, so each later answer shows that the
        // handle asks the registry anew.
        var handle = new Injected<First>();
        Assert.Null(handle.Get);

        Registry.Bind(old);
        Assert.Throws<ArgumentException>(() => Registry.Bind(next));
        Assert.Same(old, handle.Get);

        Registry.Unbind<First>();
        // Unbinding what is no longer bound must pass quietly.
        Registry.Unbind<First>();
        Assert.Null(handle.Get);

        Registry.Bind(next);
        Assert.Same(next, handle.Get);
        Assert.Same(next, new Injected<First>().Get);
    }

    [Fact]
    public void A_lazy_look_up_asks_until_it_has_found_and_then_no_more()
    {
        using var run = GameRun.OfEmptyScene();
        // The default value is ready for use, and a found object is kept inside it, so it has to
        // live in a variable that can change.
        var (lazy, first) = (default(LazyInject<First>), new First());
        Assert.Null(lazy.Get);

        Registry.Bind(first);
        Assert.Same(first, lazy.Get);

        Registry.Unbind<First>();
        // The kept object outlasts its unbinding until Clear makes the next Get ask again.
        Assert.Same(first, lazy.Get);
        lazy.Clear();
        Assert.Null(lazy.Get);
    }

    [Fact]
    public void A_scope_is_set_up_in_three_whole_passes_and_ends_with_its_object()
    {
        SetUps.Clear();
        // The one expected error comes from the First that Scope registers as null.
        using var run = GameRun.OfEmptyScene().ExpectErrors(1);
        var scope = SceneObject.Create("scope").Add<Scope>();

        // Each pass covers all registered objects, in order of registration, before the next pass
        // begins.
        Assert.Equal(["pre A", "pre B", "bind A", "bind B", "post A", "post B"], SetUps);
        // A null registration still takes its place: Has says yes while Get gives null.
        Assert.True(Registry.Has<First>());
        Assert.Null(Registry.Get<First>());

        scope.SceneObject.Destroy();
        run.Step();
        Assert.False(Registry.Has<A>() || Registry.Has<B>() || Registry.Has<First>());
    }

    private class First : IFirst;

    private sealed class Second : First;

    private interface IFirst;

    private class ConsumerBase : Component
    {
        [Inject]
        private readonly Second? _inherited = null;

        public Second? Inherited => _inherited;
    }

    private sealed class Consumer : ConsumerBase
    {
        [Inject]
        private readonly First? _first = null;

        [Inject]
        private readonly IFirst? _byInterface = null;

        public First? First => _first;

        public IFirst? ByInterface => _byInterface;
    }

    private sealed class Needy : Component
    {
        /// <summary>
        /// Not nullable, which makes a missing First an error; the nullable IFirst field of
        /// Consumer stays empty without one.
        /// </summary>
        [Inject]
        private readonly First _first = null!;

        public First First => _first;
    }

    /// <summary>
    /// Writes the name of the runtime type, so B inherits the methods and still appears under its
    /// own name.
    /// </summary>
    private class A : IPreInjectable, IInjectable, IPostInjectable
    {
        public void OnPreBindComplete() => SetUps.Add($"pre {GetType().Name}");

        public void OnBindComplete() => SetUps.Add($"bind {GetType().Name}");

        public void OnPostBindComplete() => SetUps.Add($"post {GetType().Name}");
    }

    private sealed class B : A;

    private sealed class Scope : ComponentDependencyInstaller
    {
        /// <summary>
        /// The type argument is needed because null has no type to register under. Build comes
        /// last, since it runs the passes over what was registered before it.
        /// </summary>
        protected override void OnWake() =>
            Create().RegisterDependency(new A()).RegisterDependency<First>(null).RegisterDependency(new B()).Build();
    }
}
