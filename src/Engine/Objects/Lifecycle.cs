/*
 * Moves components through their stages: Dormant, Woken, then back and forth between Enabled and
 * Disabled, and at last destroyed. The Refresh methods compare a component's stage with its
 * switches and call Wake, Enable or Disable where they differ. Enable enters it in the hook lists
 * and queues it for StartWaiting, which runs OnStart. Doom only queues; DestroyDoomed later ends
 * what was queued. Hooks run through Guard, so one that throws is logged and the rest go on.
 */
namespace Bramblemane.Engine;

/// <summary>Runs the hooks that mark a component's life, in the one order everything relies on.</summary>
internal static class Lifecycle
{
    /// <summary>
    /// May hold a component twice, if it was disabled and enabled again before its start;
    /// HasStarted keeps the second entry from running.
    /// </summary>
    private static readonly List<Component> AwaitingStart = [];
    private static readonly List<Living> Doomed = [];

    /// <summary>
    /// Clear puts a new list here, so read the property afresh instead of keeping the list.
    /// </summary>
    public static HookList Steps { get; private set; } = new(RepeatingHook.Step);

    public static HookList LateSteps { get; private set; } = new(RepeatingHook.LateStep);

    public static HookList FixedSteps { get; private set; } = new(RepeatingHook.FixedStep);

    /// <summary>What the running game gives every component once its object is complete, before it wakes.</summary>
    public static Action<Component> Equip { get; set; } = _ => { };

    /// <summary>
    /// Brings every component below <paramref name="root"/> to the stage its switches ask for:
    /// all that are new wake first, then all enable, each time by class order and then by hierarchy.
    /// </summary>
    public static void RefreshHierarchy(SceneObject root)
    {
        if (root.IsDestroyed || root.Scene.IsDormant)
        {
            return;
        }

        // The whole list is gathered before any hook runs, so hooks may change the hierarchy
        // without disturbing the walk.
        var components = new List<Component>();
        foreach (var sceneObject in root.Descend())
        {
            components.AddRange(sceneObject.Components);
        }

        Refresh(components);
    }

    public static void Refresh(List<Component> components)
    {
        // OrderBy is stable: within one order the hierarchy decides.
        var ordered = components.Count < 2 ? components : [.. components.OrderBy(component => ComponentClass.Of(component).Order)];
        // With orders -10, 0 and 0, the first is equipped and woken before the other two are
        // equipped, and both of those are equipped before either wakes. GroupBy reads all its
        // input at the first step, so the set of dormant components is fixed before any wakes.
        foreach (var peers in ordered.Where(component => component.Stage == ComponentStage.Dormant).GroupBy(component => ComponentClass.Of(component).Order))
        {
            // One that wakes may call a peer that has not woken yet, or that stays switched off.
            foreach (var component in peers)
            {
                // Can reach a component more than once: on an inactive object it stays Dormant and
                // is equipped again at the next refresh.
                Equip(component);
            }

            foreach (var component in peers)
            {
                Wake(component);
            }
        }

        foreach (var component in ordered)
        {
            Refresh(component);
        }
    }

    public static void Refresh(Component component)
    {
        // Switching a component that has not woken runs nothing; its switch is read once it wakes.
        if (component.Stage == ComponentStage.Dormant)
        {
            return;
        }

        var shouldRun = component.IsActiveAndEnabled && !component.IsEnding;
        if (shouldRun && component.Stage != ComponentStage.Enabled)
        {
            Enable(component);
        }
        else if (!shouldRun && component.Stage == ComponentStage.Enabled)
        {
            Disable(component);
        }

        // Routines depend on the object and not on the component's own switch: a disabled
        // component on an active object keeps them.
        if (!component.SceneObject.IsActive)
        {
            Routines.StopAllOf(component);
        }
    }

    public static void StartWaiting()
    {
        // Counting by index lets OnStart enable further components; they join the end of the list
        // and start in this same pass.
        for (var index = 0; index < AwaitingStart.Count; index++)
        {
            var component = AwaitingStart[index];
            if (component.Stage == ComponentStage.Enabled && !component.HasStarted)
            {
                // Set before the hook, so that a failed start is not repeated and switching off
                // and on inside OnStart does not queue it again.
                component.HasStarted = true;
                Guard.Run(component, component.OnStart);
            }
        }

        AwaitingStart.Clear();
    }

    public static void Doom(Living living)
    {
        if (living.IsDestroyed || Doomed.Contains(living))
        {
            return;
        }

        // The flag shows at once that the object is going, while its hooks wait for DestroyDoomed;
        // Copier leaves out such children.
        if (living is SceneObject sceneObject)
        {
            sceneObject.IsDoomed = true;
        }

        Doomed.Add(living);
    }

    public static void DestroyDoomed()
    {
        // Destroy hooks may destroy further objects; these go in the same step.
        for (var index = 0; index < Doomed.Count; index++)
        {
            switch (Doomed[index])
            {
                case SceneObject sceneObject:
                    DestroyNow(sceneObject);
                    break;
                // A component that already went with its object is passed over. One that goes
                // alone is taken off its object only after its hooks have run.
                case Component { IsDestroyed: false } component:
                    End([component]);
                    component.SceneObject.Remove(component);
                    break;
            }
        }

        Doomed.Clear();
    }

    public static void DestroyNow(SceneObject root)
    {
        if (root.IsDestroyed)
        {
            return;
        }

        // Components read this flag through their object, so from here on no refresh enables one
        // that sits on the root.
        root.IsEnding = true;
        var sceneObjects = root.Descend().ToList();
        End([.. sceneObjects.SelectMany(sceneObject => sceneObject.Components)]);
        // Comes after End, so the hooks still find the object in its place in the hierarchy.
        root.Transform.DetachFromSiblings();
        foreach (var sceneObject in sceneObjects)
        {
            sceneObject.EndLife();
        }
    }

    /// <summary>
    /// Runs no hooks for what it forgets, and leaves Equip as it is.
    /// </summary>
    public static void Clear()
    {
        AwaitingStart.Clear();
        Doomed.Clear();
        Steps = new HookList(RepeatingHook.Step);
        LateSteps = new HookList(RepeatingHook.LateStep);
        FixedSteps = new HookList(RepeatingHook.FixedStep);
    }

    private static void Wake(Component component)
    {
        // Checked anew for each component, because the hook of one woken earlier may have woken
        // this one, deactivated its object or destroyed it. Its own switch does not count: a
        // disabled component still wakes.
        if (component.Stage != ComponentStage.Dormant || !component.SceneObject.IsActive || component.IsEnding)
        {
            return;
        }

        component.Stage = ComponentStage.Woken;
        foreach (var sibling in ComponentClass.Of(component).Siblings)
        {
            var found = sibling.FindOn(component);
            // Set before OnWake so the hook can use it. A missing sibling is logged and leaves
            // null, and OnWake runs all the same.
            sibling.Set(component, found);
            if (found is null)
            {
                EngineLog.Error($"A {sibling.Type.Name} is needed on the same object.", component);
            }
        }

        Guard.Run(component, component.OnWake);
    }

    private static void Enable(Component component)
    {
        // Set before OnEnable, so that the hook can switch the component off again and
        // OwnWhileEnabled keeps what it is given there.
        component.Stage = ComponentStage.Enabled;
        var traits = ComponentClass.Of(component);
        if (traits.Steps)
        {
            Steps.Add(component, traits.Order);
        }

        if (traits.LateSteps)
        {
            LateSteps.Add(component, traits.Order);
        }

        if (traits.FixedSteps)
        {
            FixedSteps.Add(component, traits.Order);
        }

        if (!component.HasStarted)
        {
            AwaitingStart.Add(component);
        }

        Guard.Run(component, component.OnEnable);
    }

    private static void Disable(Component component)
    {
        component.Stage = ComponentStage.Disabled;
        var order = ComponentClass.Of(component).Order;
        // Needs no look at the traits: a list the component is not in ignores the call.
        Steps.Remove(component, order);
        LateSteps.Remove(component, order);
        FixedSteps.Remove(component, order);
        Guard.Run(component, component.OnDisable);
        // Follows OnDisable, which can still use these belongings.
        component.ReleaseOwnedWhileEnabled();
    }

    private static void End(List<Component> components)
    {
        // All are marked before the first hook runs, so no hook can bring a peer back by a
        // refresh.
        components.ForEach(component => component.IsEnding = true);
        foreach (var component in components)
        {
            if (component.Stage == ComponentStage.Enabled)
            {
                Disable(component);
            }

            Routines.StopAllOf(component);
        }

        // A second loop, so that every OnDisable here comes before the first OnDestroy.
        foreach (var component in components)
        {
            if (component.Stage != ComponentStage.Dormant)
            {
                Guard.Run(component, component.OnDestroy);
            }

            component.EndLife();
        }
    }
}
