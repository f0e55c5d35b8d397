/*
 * Reveals the label's text by raising VisibleCharacters as unscaled time passes. Text is set
 * first, then Begin starts the typing, and OnStep or an early Complete ends it and calls the
 * callback once.
 */
namespace Bramblemane.Game;

/// <summary>Lets a line appear letter by letter, with the pauses of somebody speaking.</summary>
[OnRectangle]
public sealed class TypedText : Component
{
    [Sibling]
    private Label _label = null!;

    [Authored]
    private float _timeUntilFirstWord = 0.15f;

    /// <summary>After a blank or a comma; twice as long after a sentence.</summary>
    [Authored]
    private float _timeBetweenWords = 0.06f;

    [Authored]
    private float _timeBetweenLetters = 0.04f;

    private Action? _onTyped;
    private float _elapsed;

    public bool IsTyping => _onTyped is not null;

    /// <summary>
    /// Setting a text drops a typing in progress without calling its callback.
    /// </summary>
    public string Text
    {
        set => (_label.Text, _onTyped) = (value, null);
    }

    /// <summary>
    /// Starting below zero delays the first letter: with the defaults it comes after 0.15 + 0.04
    /// seconds.
    /// </summary>
    public void Begin(Action onTyped) => (_label.VisibleCharacters, _elapsed, _onTyped) = (0, -_timeUntilFirstWord, onTyped);

    public void Complete()
    {
        // Cleared before the call, so that the callback already sees IsTyping as false.
        var onTyped = _onTyped;
        (_label.VisibleCharacters, _onTyped) = (int.MaxValue, null);
        onTyped?.Invoke();
    }

    protected override void OnStep()
    {
        if (!IsTyping)
        {
            return;
        }

        var text = _label.Text;
        _elapsed += Clock.UnscaledDelta;
        // A slow frame reveals several letters: 0.1 seconds at 0.04 each gives two and carries
        // 0.02 over. A full stop costs 0.04 + 0.12.
        while (_label.VisibleCharacters < text.Length && _elapsed >= _timeBetweenLetters)
        {
            _elapsed -= _timeBetweenLetters + text[_label.VisibleCharacters++] switch
            {
                ' ' or ',' or '،' => _timeBetweenWords,
                '!' or '.' or '?' or '؟' => 2 * _timeBetweenWords,
                _ => 0,
            };
        }

        if (_label.VisibleCharacters >= text.Length)
        {
            Complete();
        }
    }
}
