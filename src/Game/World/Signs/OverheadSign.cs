namespace Bramblemane.Game;

/// <summary>A picture above a head that tells what the player will find there.</summary>
public sealed class OverheadSign : Component
{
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
}

/// <summary>Whoever carries a sign; maps show the same one.</summary>
public interface IOverheadSignUser
{
    OverheadSign OverheadSign { get; }
}
