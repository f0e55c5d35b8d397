namespace Bramblemane.Engine;

/// <summary>
/// A component with much to work out before it can wake. Another thread does it while the game goes on, so it may touch
/// nothing that changes.
/// </summary>
internal interface IPreparesInBackground
{
    void WorkAhead();
}
