/*
 * Looks for an open task of an active quest that waits at this place; without one the marker stays
 * off. Dress ties the click to a window with the task's text and switches on the element's
 * children, which Hide switches off again. OnFollow then fits the oval to the zoom and the
 * heading.
 */
namespace Bramblemane.Game;

/// <summary>Rings a place where an open task waits, and tells the task when it is clicked.</summary>
public sealed class LevelMapMarkerQuestArea : LevelMapMarkerBase
{
    [Authored]
    [Required]
    [Opens<QuestTaskAreaWindow>]
    private WindowHandle _handle = null!;

    [Authored]
    [Required]
    private RectTransform _questAreaImage = null!;

    /// <summary>The oval is never smaller, or the icon would hide it.</summary>
    [Authored]
    private float _leastSize = 64;

    [Sibling]
    private LevelMapButtonMarker _button = null!;

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    public override int SortingOrder => -2;

    private QuestAreaMarker Place => (QuestAreaMarker)Element;

    public override void Hide() => ShowChildren(false);

    public override void HandleDependencies()
    {
        foreach (var element in Element.Dependencies)
        {
            element.OrNone()?.Marker?.SceneObject.ActiveSelf = false;
        }
    }

    protected override bool Dress()
    {
        // Each quest offers its first open task that waits here, and the last quest with one wins.
        var task = _quest2Manager.GetQuests(waiting: false, available: false, active: true, finished: false)
            .Select(quest => _userManager.LocalUser.Quests2.GetOpenTasks(quest).FirstOrDefault(WaitsHere))
            .LastOrDefault(found => found is not null);
        if (task is null)
        {
            return false;
        }

        _button.Register(() => ShowInfo(_dialogueManager.FilterReplaceKeys(task.Description)));
        _questAreaImage.SceneObject.ActiveSelf = true;
        LevelMapIcon.Show(Element.Type);
        ShowChildren(true);
        return true;
    }

    protected override void OnFollow()
    {
        // Scale is metres per screen unit: at 0.5, 100 metres give 200 units, while 20 metres give
        // 40 and are raised to the default 64.
        _questAreaImage.Size = Vector2.Max(Place.Size / Camera.Scale, new Vector2(_leastSize));
        TurnWithElement(_questAreaImage);
    }

    /// <summary>
    /// A task that is no counter yields null, which passes, so the area alone decides; a counter
    /// task drops out once this place's number is counted.
    /// </summary>
    private bool WaitsHere(Quest2BaseTaskAsset task) => task.Area == Place.Area && (task as Quest2CounterTaskAsset)?.HasCounted(Place.Number) != true;

    private void ShowInfo(string text) => _uiManager.OpenWindow<QuestTaskAreaWindow>(_handle, window => window.Setup(text));

    private void ShowChildren(bool isShown)
    {
        foreach (var child in Element.OrNone()?.Transform.Children ?? [])
        {
            child.SceneObject.ActiveSelf = isShown;
        }
    }
}
