using Bramblemane.Game;

namespace Bramblemane.Harness;

/// <summary>Whoever presses the button that offers to do something turns to somebody or something by it.</summary>
internal sealed class HandButtonHelps : Law
{
    private const int StepsBetweenLooks = Clock.StepsPerSecond / 4;

    /// <summary>What was offered may just have gone out of reach.</summary>
    private const int StepsToAnswer = 3;

    private Button? _button;
    private SceneObject? _offered;
    private long? _pressedAt;
    private long _turnedAt;

    public HandButtonHelps() => Watch();

    public override string Fault => $"The hand button does nothing beside {_offered?.Name}";

    private static SceneObject? Offered => GameLevel.Instance?.Player?.NPCS.FirstSearchNPC;

    public override bool Holds()
    {
        if (!_button.IsAlive() && Clock.Step % StepsBetweenLooks == 0)
        {
            Watch();
        }

        if (_turnedAt >= _pressedAt || _offered != Offered)
        {
            _pressedAt = null;
        }

        return Clock.Step - _pressedAt is not >= StepsToAnswer;
    }

    /// <summary>Every place has a button of its own.</summary>
    private void Watch()
    {
        _button = SceneLoader.FindAll<HUDInteractButton>(inactiveToo: true).FirstOrDefault()?.SceneObject.GetInChildren<Button>(inactiveToo: true);
        _button?.Listen<Player.PlayerActivatedNPCEvent>(_ => _turnedAt = Clock.Step);
        _button?.Clicked.Add(_ => (_offered, _pressedAt) = (Offered, Clock.Step));
    }
}
