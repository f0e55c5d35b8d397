using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>One flower of a trail; its animators give each state of growth a look.</summary>
public sealed class FlowerTrailAnimationHandler : Component
{
    private const int Withering = 1;
    private const int States = 3;
    private const float SecondsToWither = 1;

    [Authored]
    private Animator[] _animators = [];

    public int State
    {
        get;
        set
        {
            field = value;
            Array.ForEach(_animators, animator => animator.SetInt("Growth", value));
        }
    }

    public void Wither()
    {
        if (State != Withering)
        {
            State = Withering;
            new TweenSequence(SceneObject).Hold(SecondsToWither).OnComplete(SceneObject.Destroy);
        }
    }

    /// <summary>Testers choose a state of growth by its digit.</summary>
    protected override void OnStep()
    {
        for (var state = 0; GameHost.CurrentOptions.IsDebug && state < States; state++)
        {
            if (Devices.WentDown(Key.Digit0 + state))
            {
                State = state;
            }
        }
    }
}
