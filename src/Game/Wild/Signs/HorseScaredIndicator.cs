namespace Bramblemane.Game;

/// <summary>Shows the anxiety of the animal that is being befriended as a row of marks that come and fill one after the other.</summary>
public sealed class HorseScaredIndicator : Component, IChecksContent
{
    private WildAnimal? _animal;
    private float _pointGoal;
    private float _currentlyDisplayingPoints;

    /// <summary>From left to right.</summary>
    [Authored]
    private HorseScaredIndicatorMark[] _indicatorMarks = [];

    /// <summary>How fast it rises, in shares of the animal's courage a second.</summary>
    [Authored]
    private float _changeVelocity = 1.5f;

    /// <param name="value">From 0, calm, to 1.</param>
    public void UpdateValue(float value)
    {
        for (var index = 0; index < _indicatorMarks.Length; index++)
        {
            var mark = _indicatorMarks[index];
            mark.Value = Math.Clamp((_indicatorMarks.Length * value) - index, 0, 1);
            var popsUp = mark.Value > 0 && !mark.SceneObject.ActiveSelf;
            mark.SceneObject.ActiveSelf = mark.Value > 0;
            if (popsUp && _animal is not null)
            {
                EventManager<Animal.AnimalScaredIndicatorPopupEvent>.Invoke(new(_animal.SceneObject, index));
            }
        }
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (_indicatorMarks.Length != 3)
        {
            report("indicatorMarks", "Indicator Popup Event is based around the use of three (3) indicator marks (Left, Center, Right)");
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Horse.HitPointsAddedEvent>(HandleHorseHitPointsAdded);
        this.ListenWhileEnabled<Animal.ToggleBefriending>(toggled => Follow(toggled.Befriending ? toggled.Animal.Wild : null));
        Follow(_animal.OrNone());
    }

    protected override void OnStep()
    {
        // Only rises are shown.
        if (_currentlyDisplayingPoints < _pointGoal)
        {
            _currentlyDisplayingPoints = Math.Min(_pointGoal, _currentlyDisplayingPoints + (_changeVelocity * Clock.Delta));
            UpdateValue(_currentlyDisplayingPoints);
        }
    }

    private void Follow(WildAnimal? animal)
    {
        _animal = animal;
        _pointGoal = _currentlyDisplayingPoints = animal?.ShareOf(animal.Points) ?? 0;
        UpdateValue(_pointGoal);
    }

    private void HandleHorseHitPointsAdded(Horse.HitPointsAddedEvent added)
    {
        // One that has run off still hears the player, but is no longer what the player needs to know of.
        if (added.Animal is { IsPlayerBefriending: true } animal)
        {
            _animal = animal;
            (_currentlyDisplayingPoints, _pointGoal) = (animal.ShareOf(animal.PreviousPoints), animal.ShareOf(animal.Points));
        }
    }
}
