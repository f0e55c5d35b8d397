using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Several things that a camera follows as one: the object stands in their weighted middle and is turned as the first of
/// them.
/// </summary>
public sealed class TargetGroup : Component
{
    /// <summary>The objects of the group. Weights and radii may be changed at any time; a weight of 0 leaves one out.</summary>
    [Authored]
    public List<TargetGroupMember> Members { get; private set; } = [];

    /// <summary>How far the members reach from the middle, by their weights.</summary>
    public float Radius { get; private set; }

    public int IndexOf(Transform target) => Members.FindIndex(member => member.Target == target);

    public TargetGroupMember Add(Transform target, float weight = 1, float radius = 1)
    {
        var member = new TargetGroupMember { Target = target, Weight = weight, Radius = radius };
        Members.Add(member);
        return member;
    }

    public void Remove(Transform target) => Members.RemoveAll(member => member.Target == target);

    /// <summary>Moves the object to where its members are now.</summary>
    public void Gather()
    {
        Members.RemoveAll(member => member.Target is null || !member.Target.SceneObject.IsAlive());
        var heaviest = Members.Count == 0 ? 0 : Members.Max(member => member.Weight);
        if (heaviest <= 0)
        {
            return;
        }

        var middle = Vector3.Zero;
        foreach (var member in Members)
        {
            middle += member.Target!.Position * member.Weight;
        }

        middle /= Members.Sum(member => member.Weight);
        Transform.SetPose(middle, Members[0].Target!.Rotation);
        Radius = Members.Max(member => (Vector3.Distance(middle, member.Target!.Position) + member.Radius) * member.Weight / heaviest);
    }
}

public sealed class TargetGroupMember
{
    public Transform? Target;
    public float Weight = 1;
    public float Radius = 1;
}
