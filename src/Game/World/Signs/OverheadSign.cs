namespace Bramblemane.Game;

/// <summary>A picture above a head that tells what the player will find there.</summary>
public sealed class OverheadSign : Component
{
    /// <summary>Nearer than this it would hang in the picture as large as a rider.</summary>
    private const float FadesWithin = 4;
    private const float GoneAt = 2.5f;

    [Required]
    [Authored]
    private SpriteRenderer _spriteRenderer = null!;

    [Required]
    [Authored]
    private NpcInteractionIconAssetMap _interactionIcons = null!;

    public NPCInteractionType State { get; private set; }

    public void SetState(NPCInteractionType state)
    {
        State = state;
        _spriteRenderer.Sprite = GetSprite();
    }

    public Sprite? GetSprite() => GetSprite(State);

    /// <summary>Nothing to tell needs no picture.</summary>
    public Sprite? GetSprite(NPCInteractionType state) => state == NPCInteractionType.None ? null : _interactionIcons.GetByType(state);

    public bool IsState(NPCInteractionType state) => State == state;

    protected override void OnLateStep()
    {
        if (Camera.Main is { } camera)
        {
            var metres = Vector3.Distance(camera.Transform.Position, Transform.Position);
            _spriteRenderer.Colour = Rgba.White with { A = Math.Clamp((metres - GoneAt) / (FadesWithin - GoneAt), 0, 1) };
        }
    }
}

/// <summary>An object with a sign over it; maps show the same one.</summary>
public interface IOverheadSignUser
{
    OverheadSign OverheadSign { get; }
}
