namespace Bramblemane.Game;

/// <summary>A decoration with two looks, which every use swaps. It begins switched off.</summary>
public abstract class NPCSwitchedInteraction : NPCPlaceableInteraction
{
    [Authored]
    private SoundEventHandle? _sound;

    public bool IsOn { get; private set; }

    protected abstract void Show();

    protected override void OnWake() => Show();

    protected override void DelayedActivation()
    {
        IsOn = !IsOn;
        Show();
        if (_sound is not null)
        {
            Sounds.PlayOnce(_sound.EventName, Transform);
        }

        base.DelayedActivation();
    }
}
