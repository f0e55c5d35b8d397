namespace Bramblemane.Game;

/// <summary>Lets everybody begin somewhere else in the same idle animation.</summary>
public sealed class OffsetIdleAnimation : Component
{
    protected override void OnStart() => Get<Animator>()?.SetFloat("Offset", Chance.Source.NextSingle());
}
