namespace Bramblemane.Game;

/// <summary>Moves things that were laid out beside a figure onto its bones, where they stand.</summary>
public sealed class RigAttachments : Component
{
    public bool SetOnAwake = true;

    public bool SetOnStart;

    [Required]
    public Attachment[] Attachments = [];

    protected override void OnWake() => AttachIf(SetOnAwake);

    protected override void OnStart() => AttachIf(SetOnStart);

    private void AttachIf(bool isDue)
    {
        foreach (var attachment in isDue ? Attachments : [])
        {
            foreach (var child in attachment.From.Children.ToArray())
            {
                child.SetParent(attachment.To, keepWorld: true);
            }
        }
    }

    /// <summary>Everything below <see cref="From"/> goes below <see cref="To"/>.</summary>
    public sealed class Attachment
    {
        [Required]
        public Transform From = null!;

        [Required]
        public Transform To = null!;
    }
}
