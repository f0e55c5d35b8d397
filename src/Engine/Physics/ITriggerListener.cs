namespace Bramblemane.Engine;

/// <summary>
/// For components on a trigger's object, switched on or not: told in the physics step which colliders entered, left and
/// stay. A collider that is switched off inside has not left: if it is outside when it is on again, it leaves then. One
/// that is destroyed inside never leaves.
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
