namespace Bramblemane.Game;

/// <summary>Finds the agents of an object, and tells whether somebody is near enough to turn to them.</summary>
public static class NPCAgentUtils
{
    private const float EPSILON = 0.15f;

    /// <summary>Fills <paramref name="results"/> with the agents on <paramref name="target"/> itself that pass the checks asked for.</summary>
    public static void GetAgents(
        List<NPCAgent> results,
        SceneObject target,
        bool checkEnabled = true,
        bool checkActivatable = false,
        bool checkNavigatable = false,
        bool checkClickable = false)
    {
        results.Clear();
        for (var index = 0; index < target.Components.Count; index++)
        {
            if (target.Components[index] is NPCAgent agent
                && (!checkEnabled || agent.Enabled)
                && (!checkActivatable || agent.CanActivate)
                && (!checkNavigatable || agent.CanNavigateTo)
                && (!checkClickable || agent.CanClickOn))
            {
                results.Add(agent);
            }
        }
    }

    /// <summary>The agent that wants the player on one certain spot; most objects have none.</summary>
    public static NPCPlaceableInteraction? PlacedInteractionOf(SceneObject npc) =>
        npc.Get<NPCPlaceableInteraction>() is { HasSetInteractionPositon: true } placed ? placed : null;

    public static bool InRangeToTalkTo(SceneObject source, SceneObject npc) =>
        PlacedInteractionOf(npc)?.InRangeToInteract(source) ?? CalcDistanceTo(source, npc) <= CalcMinDistanceBetween(source, npc);

    /// <summary>A horse is there when its head is, and a wild animal keeps some distance.</summary>
    public static float CalcMinDistanceBetween(SceneObject source, SceneObject npc) =>
        CalcWidth(source) + (source.Get<MoverBehaviour>()?.HeadRoom ?? 0) + EPSILON + CalcWidth(npc) + (npc.Get<WildAnimal>()?.ShyDistance ?? 0);

    /// <summary>The distance to the object's middle; height counts only for whoever stands above or below all of it.</summary>
    public static float CalcDistanceTo(SceneObject source, SceneObject npc)
    {
        var from = source.Transform.Position;
        var to = npc.Transform.Position;
        for (var index = 0; index < npc.Components.Count; index++)
        {
            if (npc.Components[index] is Collider { IsTrigger: false } collider
                && MathF.Abs(from.Y - to.Y) <= collider.WorldBounds.Size.Y / 2)
            {
                to.Y = from.Y;
            }
        }

        return Vector3.Distance(from, to);
    }

    /// <summary>From the middle of the object to its widest side; a walker also keeps its stopping distance.</summary>
    public static float CalcWidth(SceneObject sceneObject)
    {
        var width = 0f;
        for (var index = 0; index < sceneObject.Components.Count; index++)
        {
            if (sceneObject.Components[index] is Collider { IsTrigger: false } collider)
            {
                var size = collider.WorldBounds.Size;
                width = MathF.Max(width, MathF.Max(size.X, size.Z) / 2);
            }
        }

        return sceneObject.Get<NavigationAgent>() is { } agent ? MathF.Max(width, agent.Radius) + agent.StoppingDistance : width;
    }
}
