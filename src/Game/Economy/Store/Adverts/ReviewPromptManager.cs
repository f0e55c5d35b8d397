/*
 * Guards the review prompt with stored values, the session time and a switch on the server. The
 * awaited event marks the prompt as available and tries it at once. If it is already available at
 * start, a routine keeps trying instead. Both ways end in RequestPrompt, which checks all
 * conditions, launches the flow and records the count and time that hold back the next one.
 */
namespace Bramblemane.Game;

/// <summary>Decides when the player may be asked for a review: after content has asked for it, never early in a session, and seldom.</summary>
public sealed class ReviewPromptManager : Component, IInjectable, IReviewManagerEditor
{
    private const int RequestAllowedAfterMinutes = 3;
    private const int CooldownDays = 14;
    private const int MaxRequestAmount = 5;

    [Authored]
    [Required]
    private StorageParameterInt _reviewPromptTimesAsked = null!;

    [Authored]
    [Required]
    private StorageParameterBool _reviewPromptAvailable = null!;

    [Authored]
    [Required]
    private GenericEvent _requestReviewPrompt = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    /// <summary>
    /// Enabled unless the server's title data has the key that turns it off.
    /// </summary>
    public bool IsEnabled => !_backendManager.HasDataKeySet(BackendManager.FeatureDisabledReviewPrompt, checkTitleData: true);

    public bool IsAvailable => _storageParametersManager.GetValueOrDefault(_reviewPromptAvailable);

    public int TimesRequested => _storageParametersManager.GetValueOrDefault(_reviewPromptTimesAsked);

    /// <summary>-1 before the first.</summary>
    public long DaysSinceLastPrompt =>
        Settings.LastTimeReviewPromptWasShown is > 0 and var last ? (_timeManager.UtcNowTicks() - last) / TimeSpan.TicksPerDay : -1;

    public bool EnoughSessionTimeHasPassed => _timeManager.ElapsedMinutesPlayedInSession >= RequestAllowedAfterMinutes;

    /// <summary>
    /// A value below 0 means never shown, which passes. Days are whole ones, so 13 days and 23
    /// hours count as 13 and are refused, while 14 pass.
    /// </summary>
    public bool ShouldRequest => IsAvailable && TimesRequested <= MaxRequestAmount && DaysSinceLastPrompt is < 0 or >= CooldownDays;

    private SettingsController Settings => _userManager.LocalUser.Settings;

    public static int GetCooldownDays() => CooldownDays;

    public static int GetMaxRequestAmount() => MaxRequestAmount;

    /// <summary>
    /// When the prompt is available already, there is no event to wait for, so the routine starts
    /// instead of the listener. When the feature is disabled, neither does.
    /// </summary>
    public void OnBindComplete()
    {
        if (!IsEnabled)
        {
            return;
        }

        if (IsAvailable)
        {
            RequestShow(forceShow: false);
        }
        else
        {
            this.Listen<GenericEvent.GenericInstanceEvent>(OnGenericEvent);
        }
    }

    /// <summary>True when it was launched.</summary>
    public bool RequestPrompt()
    {
        // The session time is what CoTryRequest usually waits for, since RequestShow has checked
        // ShouldRequest before starting it.
        if (!EnoughSessionTimeHasPassed || !IsEnabled || !ShouldRequest)
        {
            return false;
        }

        LaunchReviewFlow();
        // The count and the date are stored only after a launch, so a refused attempt uses up
        // nothing and starts no cooldown.
        SetReviewPromptTimesRequested(TimesRequested + 1);
        SetReviewPromptLastViewed(days: 0);
        return true;
    }

    public void SetReviewPromptTimesRequested(int times) => _storageParametersManager.SetValue(_reviewPromptTimesAsked, times);

    public void SetReviewPromptAvailable(bool isAvailable) => _storageParametersManager.SetValue(_reviewPromptAvailable, isAvailable);

    /// <summary>
    /// Stores a moment that many days back from now: 0 starts the cooldown afresh, and 14 makes it
    /// look just finished.
    /// </summary>
    public void SetReviewPromptLastViewed(long days) => Settings.SetLastTimeReviewPromptWasRequested(_timeManager.UtcNow().AddDays(-days).Ticks);

    public void RequestShow(bool forceShow)
    {
        // Ends a routine that is still waiting, so that two never try side by side. A forced show
        // ends it too and starts no new one.
        StopRoutines();
        if (forceShow)
        {
            LaunchReviewFlow();
        }
        else if (ShouldRequest)
        {
            StartRoutine(CoTryRequest());
        }
    }

    /// <summary>A desktop has no app store to ask in, so the flow ends as soon as it begins.</summary>
    private static void LaunchReviewFlow() => Log.D("The player would be asked for a review now.");

    /// <summary>
    /// Tries again each time it is resumed and ends after the first launch.
    /// </summary>
    private IEnumerator<Wait?> CoTryRequest()
    {
        while (!RequestPrompt())
        {
            yield return null;
        }
    }

    private void OnGenericEvent(GenericEvent.GenericInstanceEvent raised)
    {
        if (raised.Event == _requestReviewPrompt)
        {
            // Stored before the attempt, because ShouldRequest needs it. If the attempt is
            // refused, say in the first minutes of a session, the value remains and OnBindComplete
            // takes it up at a later start.
            SetReviewPromptAvailable(true);
            RequestPrompt();
        }
    }
}
