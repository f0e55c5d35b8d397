namespace Bramblemane.Game;

/// <summary>What testers may do to the review prompt.</summary>
public interface IReviewManagerEditor
{
    void SetReviewPromptTimesRequested(int times);

    void SetReviewPromptAvailable(bool isAvailable);

    /// <summary>Says that it was last shown so many days ago.</summary>
    void SetReviewPromptLastViewed(long days);

    /// <summary>By force it is shown at once and not counted; otherwise it waits for its conditions anew.</summary>
    void RequestShow(bool forceShow);
}
