/*
 * Drives the age gate with drums, the keypad and the survey through their widgets, as a player
 * would, in one running scene. Open brings up a window from its handle, and the tests then tap or
 * turn what it shows. Analytics events are gathered in a list from the constructor on, so that a
 * test can check what was reported and how often.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The three ways of asking for the player's age, on 14 March 2026.</summary>
public sealed class AgeWindowTests : IDisposable
{
    private readonly GameRun _run = GameRun.OfGame(new RunOptions { SceneName = "gallery windows" }).Step(3);
    private readonly List<AnalyticsEvent> _reported = [];

    public AgeWindowTests() => AnalyticsLog.Written += _reported.Add;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void The_drums_offer_only_days_that_exist_and_take_nobody_under_two()
    {
        var gate = Open<AgeGateNewWindow>("Age gate");
        var drums = gate.SceneObject.GetAllInChildren<TextSpinArea>().ToArray();
        Assert.Null(Widget.FindPlace("Go on"));
        Assert.False(MenuTests.Shows("That isn't your birthday"));

        Assert.Equal(("31", true), Choose(year: 2020, month: 3, day: 31));
        // The row changes without an update event, so the drums stand at 31 February when SetDate
        // is called; the window must stay open and keep its date unaccepted.
        drums[1].ByIndex = 2;
        gate.SetDate();
        Assert.NotNull(Widget.FindPlace("Go on"));
        // The day drum still stands at 31 and is pulled back to the last day of the month: 29 in
        // the leap year 2020, then 28 in 2021.
        Assert.Equal(("29", true), Choose(year: 2020, month: 2));
        Assert.Equal(("28", true), Choose(year: 2021, month: 2));
        // On 14 March 2026 someone born on 15 March 2024 is a day short of two; born on the 14th,
        // they are exactly two and may go on.
        Assert.Equal(("15", false), Choose(year: 2024, month: 3, day: 15));
        _run.Picture("age refused");
        Assert.True(MenuTests.Shows("That isn't your birthday"));
        Assert.Equal(("14", true), Choose(year: 2024, month: 3, day: 14));

        gate.SetDate();
        // A second call must not report again, since Single below fails on two age_set events.
        gate.SetDate();
        Assert.Equal(new DateTime(2024, 3, 14), LegalAge.DateOfBirth);
        Assert.Equal("Minor", _reported.Single(reported => reported.Name == "age_set")["type"]);

        (string Day, bool MayGoOn) Choose(int year, int month, int? day = null)
        {
            // Years run backwards from row 1, which is 2026, so 2024 is row 3.
            Turn(drums[2], 2026 - year + 1);
            Turn(drums[1], month);
            Turn(drums[0], day ?? drums[0].ByIndex);
            return (drums[0].Current, Widget.FindPlace("Go on") is not null);
        }

        void Turn(TextSpinArea drum, int row)
        {
            drum.ByIndex = row;
            drum.DispatchUpdateEvent();
            _run.Step(10);
        }
    }

    [Fact]
    public void The_keypad_fills_its_boxes_from_the_first_and_empties_them_from_the_last()
    {
        var boxes = Open<AgeGateWindow>("Age keypad").Transform.Find("panel/boxes")!.SceneObject.GetAllInChildren<Label>().ToArray();
        // The first delete meets empty boxes and does nothing; the last takes away the 4 and
        // leaves 1, 9, 8.
        foreach (var key in (string[])["delete", "1", "9", "8", "4", "7", "delete"])
        {
            _run.Tap(key);
        }

        _run.Picture("age keypad");
        Assert.Equal(["1", "9", "8", ""], boxes.Select(box => box.Text));
    }

    [Fact]
    public void The_survey_reports_the_answer_that_was_chosen_last()
    {
        Open<AgeSurveyWindow>("Age survey");
        Assert.Null(Widget.FindPlace("That's me"));
        // Tapping the same answer twice keeps it chosen, and it replaces the child's answer tapped
        // before.
        _run.Tap(LocalizationEnum.SURVEY_CHILD).Tap("18 to 39").Tap("18 to 39").Picture("age survey").Tap(LocalizationEnum.SURVEY_DONE);
        Assert.Equal("18 to 39", _reported.Single(reported => reported.Name == "survey")["age"]);
    }

    private T Open<T>(string handle)
        where T : Window
    {
        var window = Core.Get<UIManager>()!.OpenWindow<T>(Assets.Get<WindowHandle>(handle))!;
        _run.Step(30);
        return window;
    }
}
