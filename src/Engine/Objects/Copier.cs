/*
 * Copies a hierarchy in two passes that share one dictionary, twins, which leads from each
 * original to its copy by reference. CopyHierarchy first builds the objects, transforms and
 * unfilled components; Copy then fills the components through CopyMembers and CopyValue. A member
 * can therefore refer to a component anywhere in the copied part, even further down, because its
 * twin already stands.
 */
using System.Collections;
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Copies an object with all below it. Authored members are taken over, references inside the copied part point to the
/// copies, assets stay shared, and what code added (listeners, run state) is left behind.
/// </summary>
internal static class Copier
{
    /// <summary>The copy stands in the dormant scene <paramref name="workshop"/>; move it to bring it to life.</summary>
    public static SceneObject Copy(SceneObject source, Scene workshop)
    {
        var twins = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyHierarchy(source, workshop, null, twins);
        // ToArray takes a snapshot, since CopyMembers adds plain objects to twins and a dictionary
        // must not grow while it is enumerated.
        foreach (var (original, twin) in twins.ToArray())
        {
            if (original is Component component)
            {
                CopyMembers(component, twin, twins);
            }
        }

        return copy;
    }

    private static SceneObject CopyHierarchy(SceneObject source, Scene workshop, Transform? parent, Dictionary<object, object> twins)
    {
        var copy = new SceneObject(source.Name, workshop, source.Transform.CreateSibling) { Tag = source.Tag, Layer = source.Layer };
        copy.SetActiveQuietly(source.ActiveSelf);
        copy.Transform.SetParent(parent, keepWorld: false);
        copy.Transform.CopyFrom(source.Transform);
        twins.Add(source, copy);
        twins.Add(source.Transform, copy.Transform);
        foreach (var component in source.Components)
        {
            if (component.IsDestroyed)
            {
                continue;
            }

            // The new component holds only what its constructor sets until the second pass.
            twins.Add(component, copy.Add((Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!));
        }

        foreach (var child in source.Transform.Children)
        {
            if (!child.SceneObject.IsDoomed)
            {
                CopyHierarchy(child.SceneObject, workshop, copy.Transform, twins);
            }
        }

        return copy;
    }

    private static void CopyMembers(object from, object to, Dictionary<object, object> twins)
    {
        foreach (var member in ContentMember.Of(from.GetType()))
        {
            member.Set(to, CopyValue(member.Get(from), twins));
        }
    }

    private static object? CopyValue(object? value, Dictionary<object, object> twins)
    {
        switch (value)
        {
            case null or string or DataAsset or Delegate or Type or ContentNode or Vector3 or Quaternion:
                return value;
            case Living or Transform:
                // What has no twin lies outside the copied part or was skipped as destroyed or
                // doomed; the copy then refers to the original.
                return twins.GetValueOrDefault(value, value);
        }

        var type = value.GetType();
        // An object already copied member by member yields that same copy, so two members that
        // share it still share one afterwards.
        if (type.IsPrimitive || type.IsEnum || twins.TryGetValue(value, out _))
        {
            return type.IsValueType ? value : twins[value];
        }

        // A struct made only of value types and strings is handed on whole; one with a list
        // member, for example, goes on to the steps below.
        if (type.IsValueType && ContentMember.Of(type).All(member => member.Type.IsValueType || member.Type == typeof(string)))
        {
            return value;
        }

        if (TextForm.Applies(type))
        {
            return value;
        }

        if (value is Array array)
        {
            var copies = Array.CreateInstance(type.GetElementType()!, array.Length);
            for (var index = 0; index < array.Length; index++)
            {
                copies.SetValue(CopyValue(array.GetValue(index), twins), index);
            }

            return copies;
        }

        // A class needs a constructor without parameters here, public or not; otherwise this
        // throws.
        var copy = Activator.CreateInstance(type, nonPublic: true)!;
        switch (value)
        {
            case IDictionary pairs when copy is IDictionary copiedPairs:
                foreach (DictionaryEntry pair in pairs)
                {
                    copiedPairs.Add(CopyValue(pair.Key, twins)!, CopyValue(pair.Value, twins));
                }

                return copy;
            case IList items when copy is IList copiedItems:
                foreach (var item in items)
                {
                    copiedItems.Add(CopyValue(item, twins));
                }

                return copy;
        }

        // Entered before its members are copied, so that an object that leads back to itself finds
        // its twin instead of recursing without end.
        twins.Add(value, copy);
        CopyMembers(value, copy, twins);
        return copy;
    }
}
