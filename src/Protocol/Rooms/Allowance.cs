namespace Bramblemane.Protocol;

/// <summary>A token bucket: how much a sender may still send. It fills with the time that its owner passes in.</summary>
public sealed class Allowance(double perSecond, double most)
{
    /// <summary>An old connection of the sender may still be at work beside the new one.</summary>
    private readonly Lock _gate = new();

    private double _spent;
    private double _lastSeconds;

    public bool TrySpend(double cost, double seconds)
    {
        lock (_gate)
        {
            _spent = Math.Max(0, _spent - (Math.Max(0, seconds - _lastSeconds) * perSecond));
            _lastSeconds = seconds;
            if (_spent + cost > most)
            {
                return false;
            }

            _spent += cost;
            return true;
        }
    }
}
