/*
 * Checks how behaviour tree nodes pass control and results to each other. Does builds a leaf that
 * writes its entering, running and leaving into the diary, so tests of order compare the whole
 * list, while Gives builds a leaf with a fixed result for tests of results alone. The test
 * framework makes a new instance for each test, so each diary starts empty.
 */
namespace Bramblemane.Game.Tests;

public sealed class BehaviourTreeTests
{
    private readonly List<string> _diary = [];

    /// <summary>
    /// Update 1 wanders. In update 2 the first branch still lacks isReady, and the second, though
    /// its IfTask would now succeed, does not interrupt. In update 3 both conditionals hold, so
    /// wander is left and answer runs at once. Reset then leaves the running answer.
    /// </summary>
    [Fact]
    public void A_more_important_branch_takes_over_in_the_same_step()
    {
        var (isCalled, isReady) = (false, false);
        var root = new TreeRoot(new SelectorComposite(
            ObserverType.LowerPriority,
            new SequenceComposite(new IfConditional(() => isCalled), new IfConditional(() => isReady), Does("answer", ReturnState.Running)),
            new SequenceComposite(new IfTask(() => isCalled), Does("never", ReturnState.Success)),
            Does("wander", ReturnState.Running)));

        root.Update();
        isCalled = true;
        root.Update();
        isReady = true;
        root.Update();
        root.Reset();

        Assert.Equal(
            ["enter wander", "wander", "wander", "leave wander", "enter answer", "answer", "leave answer"], _diary);
    }

    /// <summary>
    /// The null child is skipped, and third does not run after the failure. The failing child is
    /// left twice, which makes seven entries; the second update starts at first again and adds
    /// seven more.
    /// </summary>
    [Fact]
    public void A_sequence_ends_where_it_fails_and_begins_anew_once_it_was_left()
    {
        var root = new TreeRoot(new SequenceComposite(
            Does("first", ReturnState.Success), null, Does("second", ReturnState.Failure), Does("third", ReturnState.Success)));

        root.Update();
        Assert.Equal(
            ["enter first", "first", "leave first", "enter second", "second", "leave second", "leave second"], _diary);

        root.Update();
        Assert.Equal(14, _diary.Count);
    }

    [Fact]
    public void Decorators_change_what_a_result_means()
    {
        // Counts how often the condition of the UntilDecorator is asked: 1 > 1 is false and gives
        // Running, 2 > 1 ends it with Success. Asking twice in a step would break the expected
        // pair.
        var count = 0;
        (BaseLeaf Leaf, ReturnState[] Results)[] cases =
        [
            (new InverterDecorator(Gives(ReturnState.Success)), [ReturnState.Failure]),
            (new InverterDecorator(Gives(ReturnState.Running)), [ReturnState.Running]),
            (new ReturnSuccessDecorator(Gives(ReturnState.Running)), [ReturnState.Success]),
            (new ReturnFailureDecorator(Gives(ReturnState.Success)), [ReturnState.Failure]),
            (new RepeatNrTimesDecorator(Gives(ReturnState.Failure), () => 3), [ReturnState.Running, ReturnState.Running, ReturnState.Failure]),
            (new RepeatNrTimesDecorator(Gives(ReturnState.Success), () => 0), [ReturnState.Success]),
            (new UntilDecorator(Gives(ReturnState.Success), () => ++count > 1), [ReturnState.Running, ReturnState.Success]),
            (new WhileDecorator(Gives(ReturnState.Failure), () => true), [ReturnState.Failure]),
            (new ParallelComposite(Gives(ReturnState.Failure), Gives(ReturnState.Running)), [ReturnState.Running]),
            (new ParallelComposite(Gives(ReturnState.Failure), Gives(ReturnState.Success)), [ReturnState.Failure]),
            (new ParallelComposite(), [ReturnState.Success]),
            (new SelectorComposite(), [ReturnState.Failure]),
        ];

        // Each leaf is entered once and then processed as often as results are listed, so a list
        // of three also checks what is kept between steps.
        foreach (var (leaf, results) in cases)
        {
            leaf.OnEnter();
            Assert.Equal(results, results.Select(_ => leaf.Process()).ToArray());
        }
    }

    private static DoTask Gives(ReturnState state) => new(() => state);

    private EnterExitDecorator Does(string name, ReturnState result) => new(
        new DoTask(() =>
        {
            _diary.Add(name);
            return result;
        }),
        () => _diary.Add("enter " + name),
        () => _diary.Add("leave " + name));
}
