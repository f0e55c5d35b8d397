/*
 * Puts a label two units above the object when activated, waits, and destroys it again.
 */
namespace Bramblemane.Game;

/// <summary>Says one thing over its head and no more.</summary>
public sealed class NPCAgentNonInteractiveText : NPCAgent
{
    private static readonly Vector3 OverHead = new(0, 2, 0);

    /// <summary>Carries a label.</summary>
    [Required]
    public Template? TemplateText;

    [Required]
    public string TextToShow = "";

    public float CloseAfterSeconds = 2;

    public override InteractionType InteractionType => InteractionType.Talk;

    /// <summary>
    /// The place is worked out once, at the tap, so the label does not follow somebody who moves
    /// on.
    /// </summary>
    public override void Activate() => StartRoutine(CoShowText(Transform.Position + OverHead));

    private IEnumerator<Wait?> CoShowText(Vector3 position)
    {
        var shown = TemplateText!.Instantiate(position, Quaternion.Identity);
        shown.GetInChildren<Label>()?.Text = TextToShow;
        try
        {
            yield return Wait.Seconds(CloseAfterSeconds);
        }
        finally
        {
            // In a finally, so the label also goes when the routine is disposed before the wait is
            // over.
            shown.Destroy();
        }
    }
}
