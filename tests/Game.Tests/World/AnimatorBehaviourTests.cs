/*
 * Checks the behaviours attached to animator states, first on a small graph written in the test
 * and then on the birds of a real place. The first test drives one number, To, through the states
 * and writes down the switches and the picked number after each move. The second watches running
 * birds until the whims 1, 2 and 3 have all appeared.
 */
namespace Bramblemane.Game.Tests;

public class AnimatorBehaviourTests
{
    [Fact]
    public void States_and_machines_hold_switches_pick_numbers_and_put_them_back()
    {
        using var stage = new Stage("Animator: {graph: bird}", """
            pose: {is: PropertyClip, loop: yes, length: 1}
            bird:
              is: AnimatorGraph
              parameters: {To: int, Whim: int, Busy: bool, Pecking: bool, Never: bool}
              layers:
                body:
                  states:
                    Rest: {clip: pose, go: {Work: To = 1}}
                    Work:
                      behaviours:
                        - {is: BoolParameterEnterExit, boolParameters: [Busy]}
                        - {is: RandomIntParameter, useAsStateMachine: yes, parameterName: Whim, intValues: [5]}
                        - {is: IntParameterReset, intParameters: [Whim]}
                      go: {Rest: To = 0}
                      states:
                        Peck:
                          clip: pose
                          go: {Look: To = 2}
                          behaviours:
                            - {is: BoolParameterEnterExit, isNotSubState: yes, boolParameters: [Pecking]}
                            - {is: BoolParameterEnterExit, boolParameters: [Never]}
                        Look: {clip: pose, go: {Hop: To = 3}}
                        Hop: {clip: pose, behaviours: [{is: RandomIntParameter, parameterName: Whim, intValues: [7]}]}
            """);
        var animator = stage.Shown.Get<Animator>()!;
        string[] switches = ["Busy", "Pecking", "Never"];
        var seen = new List<string>();
        // To = 1 enters Work and its Peck: Busy and Pecking go on and Whim becomes 5. Never stays
        // off, as its behaviour sits on a state inside a machine without isNotSubState. 2 leaves
        // Peck, 3 makes Hop pick 7, and 0 leaves Work, which clears Busy and resets Whim.
        foreach (var to in (int[])[1, 2, 3, 0])
        {
            animator.SetInt("To", to);
            stage.Run.Step(30);
            seen.Add(string.Join(' ', [.. switches.Where(animator.GetBool), $"{animator.GetInt("Whim")}"]));
        }

        Assert.Equal(["Busy Pecking 5", "Busy 5", "Busy 7", "0"], seen);
    }

    [Fact]
    public void Idle_birds_are_out_of_step_and_have_one_whim_after_another()
    {
        using var run = PlaceTests.Visit("Stable at Lastgate");
        var birds = SceneLoader.FindAll<Animator>().Where(animator => animator.Graph?.Name == "Idle bird").ToArray();
        Assert.Equal(3, birds.Select(bird => bird.GetFloat("Offset")).Distinct().Count());

        var whims = new HashSet<int>();
        // Add is true only for a whim not seen before, so the superset is checked just when the
        // set has grown.
        run.StepUntil(() => whims.Add(birds[0].GetInt("Whim")) && whims.IsSupersetOf([1, 2, 3]), mostSeconds: 600, "every whim");
    }
}
