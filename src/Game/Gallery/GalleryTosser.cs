/*
 * Runs one endless routine that keeps a single thrown thing at a time, going through the three
 * angles in order.
 */
namespace Bramblemane.Game;

/// <summary>Throws one thing after another at a target, flat and steep in turns.</summary>
public sealed class GalleryTosser : Component
{
    [Required]
    public Template? Thing;

    [Required]
    public Transform? Target;

    protected override void OnStart() => StartRoutine(CoToss());

    private IEnumerator<Wait?> CoToss()
    {
        while (true)
        {
            foreach (var angle in new[] { 30, 45, 60 })
            {
                var thrown = Thing!.Instantiate(Transform.Position, Quaternion.Identity, Transform);
                ThrowUtil.Throw(thrown, Target!, angle);
                // The flight has these seconds to be seen; then the thing is destroyed and the
                // next one made.
                yield return Wait.Seconds(2.5f);
                thrown.Destroy();
            }
        }
    }
}
