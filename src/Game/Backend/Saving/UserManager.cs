namespace Bramblemane.Game;

/// <summary>Holds the record of the player of this run.</summary>
public sealed class UserManager : Component, IPostInjectable
{
    [Authored]
    private DefaultUserDefinition? _defaultUser = null;

    /// <summary>Takes its place when the program is started in a scene, and so not at the beginning of the story.</summary>
    [Authored]
    private DefaultUserDefinition? _userOfAnyScene = null;

    public User LocalUser { get; private set; } = null!;

    public void OnPostBindComplete() => LoadUser();

    /// <summary>Answers false when the server could not give the player's file; ask again then.</summary>
    public void LoadOnlineUser(Action<bool> onComplete) => StartRoutine(CoLoad(onComplete));

    /// <summary>A load that throws answers too: the start-up waits for nothing else.</summary>
    private IEnumerator<Wait?> CoLoad(Action<bool> onComplete)
    {
        var hasAnswered = false;
        yield return StartRoutine(LocalUser.LoadOnline(success =>
        {
            hasAnswered = true;
            onComplete(success);
        }));
        if (!hasAnswered)
        {
            onComplete(false);
        }
    }

    private void LoadUser()
    {
        var definition = GameHost.CurrentOptions.SceneName.Length > 0 ? _userOfAnyScene ?? _defaultUser : _defaultUser;
        LocalUser = new User((definition ?? new DefaultUserDefinition()).Copy());
    }
}
