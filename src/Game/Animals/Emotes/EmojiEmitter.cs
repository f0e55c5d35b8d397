namespace Bramblemane.Game;

/// <summary>A bubble with an emoji, which goes when its clip is over.</summary>
public sealed class EmojiEmitter : Component
{
    [Sibling]
    private ClipPlayer _clipPlayer = null!;

    public void SetSprite(Sprite sprite) => SceneObject.RequireInChildren<SpriteRenderer>().Sprite = sprite;

    protected override void OnStart() => StartRoutine(CoLive());

    private IEnumerator<Wait?> CoLive()
    {
        _clipPlayer.Play();
        yield return Wait.While(() => _clipPlayer.IsPlaying);
        SceneObject.Destroy();
    }
}
