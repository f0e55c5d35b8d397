using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Takes a friend's code digit by digit, from its own keys or the keyboard, and asks the server for the friendship.</summary>
public sealed class AddFriendWindow : FriendCodeWindow
{
    [Authored, Required, Opens<YourFriendCodeWindow>]
    private WindowHandle _yourFriendCodeWindow = null!;

    [Authored, Required]
    private Button _doneButton = null!;

    /// <summary>Holds a button for each digit of a code.</summary>
    [Authored, Required]
    private Transform _contentInputButtons = null!;

    /// <summary>Holds the keys; each types what it says.</summary>
    [Authored, Required]
    private Transform _contentKeysButtons = null!;

    /// <summary>Marks the box that the next key writes into.</summary>
    [Authored, Required]
    private Transform _cursor = null!;

    [Authored, Required]
    private LocalizationKey _locaAddPopupTitle = null!;

    [Authored, Required]
    private LocalizationKey _locaAddPopupSuccess = null!;

    [Authored, Required]
    private LocalizationKey _locaAddPopupFail = null!;

    [Authored, Required]
    private LocalizationKey _locaAddPopupButton = null!;

    private Label[] _boxes = [];
    private int _writeIndex;

    private string? Code => _boxes.All(box => box.Text is [>= '0' and <= '9', ..]) ? string.Concat(_boxes.Select(box => box.Text)) : null;

    public override void Initialize()
    {
        base.Initialize();
        var boxes = _contentInputButtons.SceneObject.GetAllInChildren<Button>().ToArray();
        _boxes = Array.ConvertAll(boxes, LabelOf);
        foreach (var (index, box) in boxes.Index())
        {
            box.Clicked.Add(_ => OnInputCode(index));
        }

        foreach (var key in _contentKeysButtons.SceneObject.GetAllInChildren<Button>())
        {
            var character = LabelOf(key).Text;
            key.Clicked.Add(_ => OnInputKey(character));
        }

        OnInputCode(0);
    }

    public void OnInputCode(int index)
    {
        // Enter sends the code, and must not press the key again that was clicked last.
        EventSystem.Current?.Select(null);
        _writeIndex = index;
        _cursor.SetParent(_boxes[index].Transform, keepWorld: false);
    }

    public void OnInputKey(string character)
    {
        _boxes[_writeIndex].Text = character;
        OnInputCode(Math.Min(_writeIndex + 1, _boxes.Length - 1));
        _doneButton.Interactable = Code is not null;
    }

    /// <summary>Empties the box that is marked, or else the one before it.</summary>
    public void OnErase()
    {
        OnInputCode(Math.Max(0, _writeIndex - (_boxes[_writeIndex].Text.Length == 0 ? 1 : 0)));
        _boxes[_writeIndex].Text = "";
        _doneButton.Interactable = false;
    }

    public void OnAddButton()
    {
        var spinner = DialogueManager.ShowLoadingSpinner();
        BackendManager.AddFriend(Code!, success =>
        {
            spinner.OrNone()?.Close();
            if (this.IsAlive())
            {
                var outcome = success ? _locaAddPopupSuccess : _locaAddPopupFail;
                DialogueManager.ShowInformation(_locaAddPopupTitle.Text, outcome.Text, _locaAddPopupButton.Text, success ? Close : null, showBackground: false);
            }
        });
    }

    public void OnBackButton() => TurnTo(_yourFriendCodeWindow);

    public void OnMultiplayerTutorialButton() => OpenTutorial();

    protected override void OnStep()
    {
        if (!IsOnTop)
        {
            return;
        }

        foreach (var digit in Devices.TypedText.Where(char.IsAsciiDigit))
        {
            OnInputKey(digit.ToString());
        }

        if (Devices.WentDown(Key.Backspace))
        {
            OnErase();
        }
        else if (Devices.WentDown(Key.Enter) && _doneButton.Interactable)
        {
            OnAddButton();
        }
    }

    private static Label LabelOf(Button button) => button.SceneObject.RequireInChildren<Label>();
}
