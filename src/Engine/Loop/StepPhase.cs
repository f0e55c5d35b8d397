namespace Bramblemane.Engine;

/// <summary>The places within one step where a part of the engine can do its work, in order.</summary>
public enum StepPhase
{
    /// <summary>Answers of other threads arrive and input is handed out, before any component runs.</summary>
    Input,

    /// <summary>Physics and triggers, after <see cref="Component.OnFixedStep"/>; left out while game time stands still.</summary>
    Physics,

    /// <summary>Tweens, after <see cref="Component.OnStep"/> and all resumed coroutines.</summary>
    Tweens,

    /// <summary>Navigation agents move their objects.</summary>
    Movement,

    /// <summary>Animators and timelines pose what they move.</summary>
    Animation,

    /// <summary>Cameras follow, after <see cref="Component.OnLateStep"/>.</summary>
    Cameras,

    /// <summary>The canvas finds its sizes and places.</summary>
    Layout,
}
