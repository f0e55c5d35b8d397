/*
 * Holds the places set on the horse model, from which HorseCustomization builds its slot maps
 * during setup. A single place left null drops its category there, while an empty list still
 * registers one, only without any places.
 */
namespace Bramblemane.Game;

/// <summary>The places of a horse model where it can wear something.</summary>
public sealed class HorseCustomizationParts : Component
{
    [Authored]
    public Transform? TailRoot { get; private set; }

    [Authored]
    public Transform? HeadTop { get; private set; }

    [Authored]
    public Transform? HeadLeftSide { get; private set; }

    [Authored]
    public Transform? HeadRightSide { get; private set; }

    [Authored]
    public Transform? Mouth { get; private set; }

    [Authored]
    public Transform[] Hooves { get; private set; } = [];

    [Authored]
    public Transform[] ManeDecor { get; private set; } = [];

    [Authored]
    public Transform[] TailDecor { get; private set; } = [];
}
