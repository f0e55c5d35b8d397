namespace Bramblemane.Engine;

/// <summary>
/// For components on a trigger's object, switched on or not: told in the physics step who came, left and stays.
/// Whoever is switched off inside has not left; if it is outside when it is on again, it leaves then, and who is
/// destroyed inside is never mentioned again.
/// </summary>
public interface ITriggerListener
{
    void OnTriggerEnter(Collider other)
    {
    }

    void OnTriggerExit(Collider other)
    {
    }

    /// <summary>Every physics step from the one after the entry on.</summary>
    void OnTriggerStay(Collider other)
    {
    }
}
