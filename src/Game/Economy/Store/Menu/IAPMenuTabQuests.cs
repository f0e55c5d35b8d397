/*
 * Lists the quests whose conditions allow it and keeps one card selected. SetupQuestCards rebuilds
 * the row and, a frame later, SelectFirstCard starts the scroller on a card. From then on the
 * scroller's event moves the selection.
 */
namespace Bramblemane.Game;

/// <summary>The quests that the store sells, newest first, in a row that comes to rest on one card.</summary>
[OnRectangle]
public sealed class IAPMenuTabQuests : Component
{
    [Authored]
    [Required]
    private Template _questCard = null!;

    [Authored]
    [Required]
    private Transform _cardParent = null!;

    [Authored]
    [Required]
    private UIScrollSnapLayoutGroup _uiScrollSnap = null!;

    /// <summary>Shown while no quest is for sale.</summary>
    [Authored]
    [Required]
    private SceneObject _emptyNote = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    private IAPQuestCard[] _cards = [];

    public void SetupQuestCards()
    {
        _cardParent.DestroyChildren();
        // Sorted before AddCard runs, since the cards stand in the order in which they are made.
        _cards = [.. _iapManager.GetIAPQuests().Where(IsOffered).OrderByDescending(quest => quest.StartTimeTicks).Select(AddCard)];
        _emptyNote.ActiveSelf = _cards.Length == 0;
        _uiScrollSnap.Enabled = _cards.Length > 0;
        // SelectFirstCard falls back on the first card, so it must not run on an empty row.
        if (_cards.Length > 0)
        {
            this.WaitOneFrameThen(SelectFirstCard);
        }
    }

    /// <summary>
    /// Goes through all cards, so that the one selected before is released in the same pass.
    /// </summary>
    public void OnBeginScrollingToRect(RectTransform rect) => Array.ForEach(_cards, card => card.SetAsSelected(card.Transform == rect));

    protected override void OnStart()
    {
        // Subscribed here and not in SetupQuestCards, which may run again without adding a second
        // listener.
        _uiScrollSnap.OnBegunScrollingToRectTransform += OnBeginScrollingToRect;
        SetupQuestCards();
    }

    private bool IsOffered(IAPQuest quest) => _quest2Manager.QueryConditional(quest.Component.IapCardConditional, quest.Component.IapCardOverrides);

    private IAPQuestCard AddCard(IAPQuest quest)
    {
        var card = _questCard.Instantiate(_cardParent).Require<IAPQuestCard>();
        card.Setup(quest);
        return card;
    }

    private void SelectFirstCard()
    {
        // The newest quest not yet bought: if the first card is bought and the second is not, the
        // row starts on the second. If all are bought, it starts on the first.
        var first = (RectTransform)(Array.Find(_cards, card => !card.IsQuestBought) ?? _cards[0]).Transform;
        _uiScrollSnap.Initialize();
        _uiScrollSnap.SetPageToRect(first);
        // Called directly, so the card's selection does not depend on the scroller raising its
        // event for this jump.
        OnBeginScrollingToRect(first);
    }
}
