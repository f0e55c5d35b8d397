namespace Bramblemane.Protocol;

/// <summary>A token bucket: how much somebody may still send. It fills by the time that its owner tells it.</summary>
public sealed class Allowance(double perSecond, double most)
{
    private double _spent;
    private double _lastSeconds;

    public bool TrySpend(double cost, double seconds)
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
