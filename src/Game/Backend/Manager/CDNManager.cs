namespace Bramblemane.Game;

/// <summary>
/// Texts and pictures that change without a new version of the game. Each is fetched once for all who ask; one that could
/// not be fetched is tried again after a minute.
/// </summary>
public sealed class CDNManager : Component
{
    private const float SecondsUntilNextTry = 60;

    [Inject]
    private BackendManager _backendManager = null!;

    private Dictionary<string, Data<Sprite>> _lookupImages = [];
    private Dictionary<string, Data<string>> _lookupTexts = [];

    public delegate void OnCompleteImageHandler(bool success, Sprite? sprite);

    public delegate void OnCompleteTextHandler(bool success, string? text);

    public void LoadImage(string cdnPath, OnCompleteImageHandler onComplete) =>
        Load(_lookupImages, cdnPath, (success, sprite) => onComplete(success, sprite), complete =>
            _backendManager.GetCDNFileAsImage(cdnPath, (_, image) => complete(image is null ? null : new TextureSprite(image))));

    public void LoadText(string cdnPath, OnCompleteTextHandler onComplete) =>
        Load(_lookupTexts, cdnPath, (success, text) => onComplete(success, text), complete => _backendManager.GetCDNFileAs(cdnPath, (_, text) => complete(text)));

    /// <summary>Forgets everything, so that its memory is free; what is on its way still arrives.</summary>
    public void OnLowMemory()
    {
        _lookupImages = [];
        _lookupTexts = [];
    }

    private static void Load<T>(Dictionary<string, Data<T>> lookup, string path, Action<bool, T?> onComplete, Action<Action<T?>> fetch)
        where T : class
    {
        if (lookup.TryGetValue(path, out var known) && !known.MayTryAgain)
        {
            known.Answer(onComplete);
            return;
        }

        var asked = lookup[path] = new Data<T>();
        asked.Answer(onComplete);
        fetch(asked.Complete);
    }

    /// <summary>One download and those who wait for it.</summary>
    private sealed class Data<T>
        where T : class
    {
        private Action<bool, T?>? _onComplete;
        private T? _content;
        private double? _failedAt;

        public bool MayTryAgain => _failedAt is { } failed && Clock.RealTime - failed >= SecondsUntilNextTry;

        public void Answer(Action<bool, T?> onComplete)
        {
            if (_content is null && _failedAt is null)
            {
                _onComplete += onComplete;
            }
            else
            {
                onComplete(_content is not null, _content);
            }
        }

        public void Complete(T? content)
        {
            _content = content;
            _failedAt = content is null ? Clock.RealTime : null;
            var waiting = _onComplete;
            _onComplete = null;
            waiting?.Invoke(content is not null, content);
        }
    }
}
