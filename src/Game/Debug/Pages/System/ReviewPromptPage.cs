/*
 * Draws each condition as a bar, green when it holds and white when not, and below them the
 * controls that change the stored values or request the prompt. The values are read once per
 * build, and the buttons count from them. It extends the interface page, whose rows follow its
 * own.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Shows which conditions for asking for a review hold, and changes what is stored behind them.</summary>
public sealed class ReviewPromptPage : UIDebugPage
{
    private static readonly Rgba Passes = new(0, 1, 0);

    [Inject]
    private ReviewPromptManager _reviewPromptManager = null!;

    public override string Title => "Review Prompt";

    protected override void Setup()
    {
        var review = _reviewPromptManager;
        var (days, cooldown) = (review.DaysSinceLastPrompt, ReviewPromptManager.GetCooldownDays());
        var (times, most) = (review.TimesRequested, ReviewPromptManager.GetMaxRequestAmount());
        AddCondition($"Review prompt enabled in backend: {review.IsEnabled}", review.IsEnabled);
        AddCondition($"Prompt available (ie quest is finished): {review.IsAvailable}", review.IsAvailable);
        // A negative number of days passes too. With a cooldown of 30, -1 and 30 pass while 12
        // does not.
        AddCondition($"Number of days since last prompt: {days} (can request again after {cooldown} days)", days < 0 || days >= cooldown);
        AddCondition($"Number of times prompt was requested: {times}/{most}", times <= most);
        AddCondition($"Enough minutes passed in session: {review.EnoughSessionTimeHasPassed}", review.EnoughSessionTimeHasPassed);

        // Both buttons make the same request and differ only in forceShow.
        Rows.Add("Prompt")
            .Toggle("Available", review.IsAvailable, review.SetReviewPromptAvailable)
            .Button("Try request", () => review.RequestShow(forceShow: false))
            .Button("Force request", () => review.RequestShow(forceShow: true));
        // The setter gets the new total, not the change: 3 days and +1 pass 4.
        Rows.Add("Days since last prompt").Amounts(change => review.SetReviewPromptLastViewed(days + change), 1, -1);
        Rows.Add("Times requested").Amounts(change => review.SetReviewPromptTimesRequested(times + change), 1, -1);
        // Adds the buttons that hide or show the interface, so they can be used from here as well.
        base.Setup();
    }

    private void AddCondition(string text, bool passes) => Rows.AddBar(text, passes ? Passes : Rgba.White);
}
