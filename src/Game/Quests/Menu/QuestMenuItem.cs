/*
 * A row that shows a quest's title, reports clicks to its owner and marks itself as selected when
 * told; Setup adds a click handler each time, so call it once.
 */
namespace Bramblemane.Game;

/// <summary>One quest in the list of the quests tab.</summary>
[OnRectangle]
public sealed class QuestMenuItem : Component
{
    [Sibling]
    private QuestTitle _title = null!;

    [Sibling]
    private Button _button = null!;

    [Authored]
    [Required]
    private SceneObject _selectedOverlay = null!;

    public void Setup(Quest2Asset quest, Action onChosen)
    {
        _title.Show(quest);
        _button.Clicked.Add(_ => onChosen());
        SetActive(false);
    }

    public void SetActive(bool value) => _selectedOverlay.ActiveSelf = value;
}
