namespace Bramblemane.Game;

/// <summary>Begins when a key goes down, in every step while it is held, and when it is let go.</summary>
public sealed class EventKeyboardChangedNode : FlowBaseEventNode
{
    private Routine? _watch;

    public Key Key = Key.A;

    public RunnerOutput OnDown;
    public RunnerOutput OnPressed;
    public RunnerOutput OnUp;

    protected override void SubscribeToEvent() => _watch = Core.Instance?.StartRoutine(CoGetKey());

    protected override void UnsubscribeFromEvent() => _watch?.Stop();

    private IEnumerator<Wait?> CoGetKey()
    {
        while (true)
        {
            if (Engine.Input.WentDown(Key))
            {
                InvokeAllEvents(OnDown);
            }

            if (Engine.Input.IsHeld(Key))
            {
                InvokeAllEvents(OnPressed);
            }

            if (Engine.Input.WentUp(Key))
            {
                InvokeAllEvents(OnUp);
            }

            yield return null;
        }
    }
}
