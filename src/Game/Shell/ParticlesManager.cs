namespace Bramblemane.Game;

/// <summary>Plays effects by what they stand for.</summary>
public sealed class ParticlesManager : Component;
