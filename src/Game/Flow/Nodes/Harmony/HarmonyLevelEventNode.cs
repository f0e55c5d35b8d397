namespace Bramblemane.Game;

/// <summary>Events about a level of a harmony; left out, harmony and level do not matter.</summary>
public abstract class HarmonyLevelEventNode<T> : FlowBaseEventManagerNode<T>
{
    public Input<Harmony> Harmony;
    public Input<int> Level = AnyNumber;

    protected void ExecuteFor(Harmony harmony, int level, RunnerOutput port)
    {
        if ((Harmony.Read() is not { } wanted || wanted == harmony) && Fits(Level.Read(), level))
        {
            ExecutePort(port);
        }
    }
}
