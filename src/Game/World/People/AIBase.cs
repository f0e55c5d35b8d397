namespace Bramblemane.Game;

/// <summary>Somebody who acts on their own; graphs tell them by signals what is going on.</summary>
public abstract class AIBase : Component
{
    public virtual void InvokeSignal(GenericSignal signal)
    {
    }
}
