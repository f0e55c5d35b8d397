namespace Bramblemane.Game;

/// <summary>A bubble with an emoji, which goes when its clip is over.</summary>
public sealed class EmojiEmitter : Component
{
    [Sibling]
    private ClipPlayer _clipPlayer = null!;

    public void SetSprite(Sprite sprite) => SceneObject.GetInChildren<SpriteRenderer>()!.Sprite = sprite;

    protected override void OnStart() => _clipPlayer.Play();

    protected override void OnStep()
    {
        if (!_clipPlayer.IsPlaying)
        {
            SceneObject.Destroy();
        }
    }
}
